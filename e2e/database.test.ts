// What Node tests of the database in memory, here with the worker and the file of a real browser.
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';
import { expect, inject } from 'vitest';
import { cases } from '../src/database/database.cases';
import { journey } from './journey';

journey.override({ user: null });

journey('a file in the browser does what memory does', async ({ page }) => {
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
  // A page that is left may be frozen at once, and the last case fills the disk.
  expect(found).toEqual({ wasPersistent: true, isGivenBack: true, isPersistent: false, results });
});
