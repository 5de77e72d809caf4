import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['e2e/**/*.test.ts'],
    globalSetup: 'e2e/setup.ts',
    setupFiles: 'e2e/own-processor.ts',
    environment: 'node',
    testTimeout: 240_000, // each wait of a journey has its own timeout, but on a busy machine they add up
    hookTimeout: 60_000,
    expect: { poll: { timeout: 20_000 } }, // the same as for clicks, in journey.ts
    maxWorkers: '100%',
    retry: process.env.CI ? 1 : 0, // a CI machine may just have been slow; the report still names journeys that needed the retry
  },
});
