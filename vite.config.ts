import localesOf from '@react-aria/optimize-locales-plugin';
import react from '@vitejs/plugin-react';
import { defineConfig, type Plugin } from 'vite';
import { offlineWorker } from './scripts/offline-plugin.mjs';

/** The engine's script can start helpers that this app never needs. Named in it, they would be a part of each build. */
const withoutEngineHelpers = (): Plugin => ({
  name: 'without-engine-helpers',
  enforce: 'pre',
  transform: {
    filter: { id: /sqlite3-(bundler-friendly|worker1-promiser)\.mjs$/ },
    handler: (code) => ({
      code: code.replace(/new URL\(\s*'sqlite3-[^']*js',\s*import\.meta\.url,?\s*\)/g, "''"),
      map: null,
    }),
  },
});

export default defineConfig({
  base: './',
  // The controls bring their words in thirty languages; the app speaks these.
  plugins: [react(), localesOf.vite({ locales: ['en', 'de', 'es', 'fr', 'it'] }), offlineWorker()],
  worker: { format: 'es', plugins: () => [withoutEngineHelpers()] },
  optimizeDeps: { exclude: ['@sqlite.org/sqlite-wasm'] },
  build: {
    target: 'es2022',
    sourcemap: true,
    rolldownOptions: { output: { codeSplitting: { groups: [{ name: 'app', tags: ['$initial'] }] } } },
  },
});
