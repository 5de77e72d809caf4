import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['e2e/**/*.test.ts'],
    globalSetup: 'e2e/setup.ts',
    setupFiles: 'e2e/own-processor.ts',
    environment: 'node',
    testTimeout: 240_000, // of a whole journey, whose every wait has its own end; on a busy machine, they add up
    hookTimeout: 60_000,
    expect: { poll: { timeout: 20_000 } }, // as long as the browser waits for what it is to click
    maxWorkers: '100%',
    retry: process.env.CI ? 1 : 0, // there, nobody can look whether it was the machine; the report still names who needed it
  },
});
