// Before the journeys: a browser and a production build for the sandbox, in a folder of its own.
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import type { TestProject } from 'vitest/node';
import { ensureBrowser, ensureWebKit } from '../scripts/browser.mjs';
import { buildForSandbox } from '../scripts/build-sandbox.mjs';
import type { WebKit } from './webkit';

declare module 'vitest' {
  interface ProvidedContext {
    browser: string;
    wholeBrowser: string;
    webKit: WebKit | undefined;
    app: string;
    /** A script that offers `keepSession`. */
    keepSession: string;
  }
}

type Built = Extract<Awaited<ReturnType<typeof build>>, { output: unknown }>;

export default async function setup(project: TestProject) {
  const app = await mkdtemp(join(tmpdir(), 'app-'));
  project.provide('browser', ensureBrowser());
  project.provide('wholeBrowser', ensureBrowser({ isWhole: true }));
  project.provide('webKit', ensureWebKit());
  project.provide('app', app);
  process.env.NODE_ENV = 'production'; // the test runner's own would make it a build for developers
  await buildForSandbox(app);
  project.provide('keepSession', await scriptOf('e2e/keep-session.ts'));
  return () => rm(app, { recursive: true, force: true });
}

/** What a module offers, as a script that a page can run by itself. */
async function scriptOf(entry: string): Promise<string> {
  const lib = { entry, formats: ['iife' as const], name: 'script' };
  const [{ output }] = (await build({ configFile: false, logLevel: 'warn', build: { lib, write: false } })) as [Built];
  return output[0].code;
}
