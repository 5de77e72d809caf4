import { defineConfig } from 'vitest/config';

process.env.TZ = 'Europe/Madrid'; // with UTC, a test wouldn't notice a time that is read in the wrong zone

export default defineConfig({
  test: {
    include: ['src/**/*.test.{ts,tsx}', '{sandbox,scripts}/**/*.test.ts'],
    environment: 'node',
    silent: 'passed-only', // many tests cause errors, which are printed with their stacks
    pool: 'threads', // threads start sooner than processes
    testTimeout: 20_000,
    hookTimeout: 20_000,
  },
});
