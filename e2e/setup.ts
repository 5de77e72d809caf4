// Before the journeys: a browser and a production build for the sandbox, in a folder of its own.
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import type { TestProject } from 'vitest/node';
import { ensureBrowser } from '../scripts/browser.mjs';
import { buildForSandbox } from '../scripts/build-sandbox.mjs';

declare module 'vitest' {
  interface ProvidedContext {
    browser: string;
    app: string;
  }
}

export default async function setup(project: TestProject) {
  const app = await mkdtemp(join(tmpdir(), 'app-'));
  project.provide('browser', ensureBrowser());
  project.provide('app', app);
  process.env.NODE_ENV = 'production'; // the test runner's own would make it a build for developers
  await buildForSandbox(app);
  const entry = { entry: 'e2e/keep-session.ts', formats: ['es' as const], fileName: 'keep-session' };
  await build({
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    build: { lib: entry, outDir: app, emptyOutDir: false },
  });
  return () => rm(app, { recursive: true, force: true });
}
