// Builds the app for the sandbox, and starts the sandbox.
import { fileURLToPath } from 'node:url';
import { build, runnerImport } from 'vite';

export const buildForSandbox = (folder) => build({ mode: 'sandbox', build: { outDir: folder, emptyOutDir: true } });

export async function startSandbox(options) {
  const { module } = await runnerImport(fileURLToPath(new URL('../sandbox/server.ts', import.meta.url)));
  return module.startSandbox(options);
}
