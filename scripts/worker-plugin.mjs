// Builds the data worker so that every browser runs its entry only once, and loads its files early.

/** Two plugins: `workerPlugin` for the build of the worker, `pagePlugin` for that of the app. `base` is the path to the app's files. */
export function dataWorker({ base }) {
  let shared = [];
  return {
    /**
     * WebKit runs a worker's entry a second time when another file imports it, and the second copy takes the page's messages. So
     * the code that the worker starts with gets a file of its own, which the others may import.
     */
    workerPlugin: {
      name: 'worker-entry-alone',
      options: (options) => ({ ...options, preserveEntrySignatures: 'strict' }),
      outputOptions: (options) => ({
        ...options,
        codeSplitting: { groups: [{ name: 'worker-start', tags: ['$initial'] }] },
      }),
      generateBundle(_, bundle) {
        const parts = Object.values(bundle).filter(({ type }) => type === 'chunk');
        const entry = parts.find(({ isEntry }) => isEntry);
        const importer = parts.find((part) => [...part.imports, ...part.dynamicImports].includes(entry.fileName));
        if (importer)
          this.error(`${importer.fileName} imports the worker's entry, which WebKit would run a second time`);
        shared = entry.imports;
      },
    },
    /** The page preloads that file: otherwise, the browser would find it only once the worker's entry has loaded. */
    pagePlugin: {
      name: 'preload-worker',
      apply: 'build',
      transformIndexHtml: () =>
        shared.map((file) => ({
          tag: 'link',
          attrs: { rel: 'modulepreload', crossorigin: true, href: `${base}${file}` },
          injectTo: 'head',
        })),
    },
  };
}
