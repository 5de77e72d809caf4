// For journeys through an app that is built with other settings.
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { vi } from 'vitest';
import { buildForSandbox } from '../scripts/build-sandbox.mjs';
import { journey } from './journey';

/** Builds the app with these environment variables, for all journeys of the file. */
export const buildAppWith = (variables: Record<string, string>) =>
  // biome-ignore lint/correctness/noEmptyPattern: the test library reads the names of what a fixture needs here
  journey.override('app', async ({}, { onCleanup }) => {
    const folder = await mkdtemp(join(tmpdir(), 'app-'));
    onCleanup(() => rm(folder, { recursive: true, force: true }));
    for (const [name, value] of Object.entries({ NODE_ENV: 'production', ...variables })) vi.stubEnv(name, value);
    await buildForSandbox(folder);
    return folder;
  });
