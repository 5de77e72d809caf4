// The search of a page: a button in the header opens it, and the page's list follows its text. "Back" closes it. From a page that was
// opened out of the results, "back" returns to the search.
import { closeExtra, currentExtra, openExtra, pageExtra, setExtra, useExtra } from './page-extra';

const search = pageExtra<string | undefined>('search', undefined);

/** The text of the search. Undefined while the search is closed. */
export const useSearch = () => useExtra(search);
export const useIsSearching = () => useSearch() !== undefined;

/** For `navigate`, to open the next page with the same search. */
export function currentSearch() {
  const text = currentExtra(search);
  return text === undefined ? undefined : search.with(text);
}

export const openSearch = () => openExtra(search, '');
export const setSearch = (text: string) => setExtra(search, text);
export const closeSearch = () => closeExtra(search);
