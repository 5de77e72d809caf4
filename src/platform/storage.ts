// Keeps small things in the browser: `forTab` until the tab is closed, `forAllTabs` for later visits, too. A text is kept as it stands, a
// value as JSON; with `undefined`, what was kept goes. A browser that keeps nothing forgets all of it with the page.

const keeper = (storage: () => Storage) => {
  const attempt = <Result>(work: (storage: Storage) => Result): Result | undefined => {
    try {
      return work(storage());
    } catch {
      return undefined;
    }
  };
  const keepText = (name: string, text: string | undefined) =>
    attempt((kept) => (text === undefined ? kept.removeItem(name) : kept.setItem(name, text)));
  return {
    findText: (name: string) => attempt((kept) => kept.getItem(name)) ?? undefined,
    keepText,
    find: <Value>(name: string) =>
      attempt((kept) => JSON.parse(kept.getItem(name) ?? 'null') as Value | null) ?? undefined,
    keep: (name: string, value: unknown) => keepText(name, JSON.stringify(value)),
    names: () => attempt(Object.keys) ?? [],
  };
};

export const forTab = keeper(() => sessionStorage);
export const forAllTabs = keeper(() => localStorage);
