// The search of a page: its header opens it, its field edits the text, its list follows. "Back" closes it, and from a page that was
// opened out of it leads to it again.
import { closeExtra, currentExtra, openExtra, pageExtra, setExtra, useExtra } from './page-extra';

const search = pageExtra<string | undefined>('search', undefined);

/** What is searched for; absent while the search is closed. */
export const useSearch = () => useExtra(search);
export const useIsSearching = () => useSearch() !== undefined;

/** For whoever is led to another page with it. */
export function searchOfNow() {
  const text = currentExtra(search);
  return text === undefined ? undefined : search.with(text);
}

export const openSearch = () => openExtra(search, '');
export const setSearch = (text: string) => setExtra(search, text);
export const closeSearch = () => closeExtra(search);
