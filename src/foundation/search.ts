// The search of a screen: its header opens it, its field edits the query, its list follows.
import { screenState } from './screen-state';

export interface Search {
  isSearching: boolean;
  query: string;
  setQuery: (query: string) => void;
  /** Both begin anew with an empty query. */
  open: () => void;
  close: () => void;
}

export const search = screenState<Search>((set) => ({
  isSearching: false,
  query: '',
  setQuery: (query) => set({ query }),
  open: () => set({ isSearching: true, query: '' }),
  close: () => set({ isSearching: false, query: '' }),
}));

/** The search is open and nothing has been typed: there is nothing to list yet. */
export const isEmpty = ({ isSearching, query }: Pick<Search, 'isSearching' | 'query'>) => isSearching && !query;
