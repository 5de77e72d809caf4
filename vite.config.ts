import localesOf from '@react-aria/optimize-locales-plugin';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { offlineWorker } from './scripts/offline-plugin.mjs';

export default defineConfig({
  base: './',
  // The controls bring their words in thirty languages; the app speaks these.
  plugins: [react(), localesOf.vite({ locales: ['en', 'de', 'es', 'fr', 'it'] }), offlineWorker()],
  worker: { format: 'es' },
  optimizeDeps: { exclude: ['@sqlite.org/sqlite-wasm'] },
  build: { target: 'es2022', sourcemap: true },
});
