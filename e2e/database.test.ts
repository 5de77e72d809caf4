// Runs the database's test cases in a real browser, with a worker and a file. Node runs them in memory.
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';
import { expect, inject } from 'vitest';
import { cases } from '../src/database/database.cases';
import { journey } from './journey';

journey.override({ user: null });

journey('the database gives the same results with a file in the browser as in memory', async ({ page }) => {
  await build({
    configFile: false,
    logLevel: 'warn',
    build: {
      target: 'es2022',
      outDir: join(inject('app'), 'database'),
      emptyOutDir: true,
      rolldownOptions: {
        input: fileURLToPath(new URL('database-worker.ts', import.meta.url)),
        output: { entryFileNames: 'worker.js' },
      },
    },
    base: './',
  });
  await page.goto('/sandbox/clock');
  const found = await page.evaluate(
    () =>
      new Promise((resolve, reject) => {
        const worker = new Worker('/database/worker.js', { type: 'module' });
        worker.onmessage = ({ data }) => resolve(data);
        worker.onerror = ({ message }) => reject(new Error(message));
      }),
  );
  const results = cases.map(({ title, gives }) => ({ title, gives }));
  // A hidden tab releases the file, since it may be frozen. The last case fills the disk.
  expect(found).toEqual({ wasPersistent: true, isFileReleased: true, isPersistent: false, results });
});
