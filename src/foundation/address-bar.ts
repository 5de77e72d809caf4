// The browser's address bar and its list of visited places, whether the app's addresses stand behind a "#" or are paths.
// A new place is shown from its top; where the user was on an earlier one, the browser knows.

/** What the browser remembers of an entry. */
interface Entry {
  /** How many places of the app lie before it. */
  index: number;
  extra?: unknown;
}

const entry = () => history.state as Entry | null;

export function createAddressBar(strategy: string) {
  const isHash = strategy !== 'path';
  const read = () => (isHash ? location.hash.slice(1) || '/' : location.pathname + location.search);
  const href = (address: string) => (isHash ? `#${address}` : address);
  /** Where the user stands, to tell the way of a step from it. */
  let index = 0;

  const replace = (address: string, extra?: unknown) =>
    history.replaceState({ index, extra } satisfies Entry, '', href(address));
  /** The same place under its right address. */
  const correct = (address: string) => replace(address, entry()?.extra);

  return {
    read,
    href,
    replace,
    correct,
    extra: () => entry()?.extra,
    canGoBack: () => index > 0,
    push(address: string, extra?: unknown) {
      index += 1;
      history.pushState({ index, extra } satisfies Entry, '', href(address));
      scrollTo(0, 0);
    },
    /**
     * Hears of steps that the browser has taken: back, forward, or to an address that was typed or tapped.
     * `steps` says how far, so that they can be taken back.
     */
    listen(onSteps: (steps: number) => void) {
      index = entry()?.index ?? 0;
      correct(read());
      addEventListener('popstate', () => {
        const before = index;
        index = entry()?.index ?? before + 1;
        if (!entry()) {
          replace(read());
          scrollTo(0, 0);
        }
        onSteps(index - before);
      });
    },
  };
}
