import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['src/**/*.test.{ts,tsx}', '{sandbox,scripts}/**/*.test.ts'],
    environment: 'node',
    pool: 'threads', // which start sooner than processes
    testTimeout: 20_000,
    hookTimeout: 20_000,
  },
});
