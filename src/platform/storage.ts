// Stores small things in the browser: `forTab` until the tab is closed, `forAllTabs` for later visits, too. `keepText` stores a text as
// it is, `keep` a value as JSON; `undefined` deletes either. If the browser blocks its storage, nothing is kept or found.

const keeper = (storage: () => Storage) => {
  const attempt = <Result>(work: (storage: Storage) => Result): Result | undefined => {
    try {
      return work(storage());
    } catch {
      return undefined;
    }
  };
  const keepText = (name: string, text: string | undefined) =>
    attempt((store) => (text === undefined ? store.removeItem(name) : store.setItem(name, text)));
  return {
    findText: (name: string) => attempt((store) => store.getItem(name)) ?? undefined,
    keepText,
    find: <Value>(name: string) =>
      attempt((store) => JSON.parse(store.getItem(name) ?? 'null') as Value | null) ?? undefined,
    keep: (name: string, value: unknown) => keepText(name, JSON.stringify(value)),
    names: () => attempt(Object.keys) ?? [],
  };
};

export const forTab = keeper(() => sessionStorage);
export const forAllTabs = keeper(() => localStorage);
