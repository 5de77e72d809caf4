// Before the journeys: finds or installs the browsers, and builds the app for the sandbox in a temporary folder.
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
    fullBrowser: string;
    webKit: WebKit | undefined;
    app: string;
    /** A script that defines `script.storeSession`. */
    storeSession: string;
  }
}

type Built = Extract<Awaited<ReturnType<typeof build>>, { output: unknown }>;

export default async function setup(project: TestProject) {
  const app = await mkdtemp(join(tmpdir(), 'app-'));
  project.provide('browser', ensureBrowser());
  project.provide('fullBrowser', ensureBrowser({ isFull: true }));
  project.provide('webKit', ensureWebKit());
  project.provide('app', app);
  process.env.NODE_ENV = 'production'; // with the test runner's "test", it would be a development build
  await buildForSandbox(app);
  project.provide('storeSession', await scriptOf('e2e/store-session.ts'));
  return () => rm(app, { recursive: true, force: true });
}

/** Bundles a module into a script that defines `script` with its exports. */
async function scriptOf(entry: string): Promise<string> {
  const lib = { entry, formats: ['iife' as const], name: 'script' };
  const [{ output }] = (await build({ configFile: false, logLevel: 'warn', build: { lib, write: false } })) as [Built];
  return output[0].code;
}
