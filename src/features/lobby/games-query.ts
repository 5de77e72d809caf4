// The filters and the order of a list of games: `useGamesQuery()`, and `changeGamesQuery((query) => toggled(query, option))`. They are kept
// with the history entry, for "back", and passed on between leagues and contests.
import { currentLocation, useRouteLocation } from '../../foundation/navigation/navigation';
import { currentExtra, pageExtra, setExtra, useExtra } from '../../foundation/navigation/page-extra';
import {
  type Choice,
  type FilterSet,
  type GameFilter,
  gameFilterChoices,
  type LobbySectionKey,
  type PeriodBound,
  type SortField,
} from '../../shared/game-filters';
import type { Sort } from '../../ui/kit/sort-bar';

export interface ChosenPeriod extends PeriodBound {
  name: string;
}

/** One value of a set, such as "featured" of the attributes. */
export type FilterOption =
  | { [Set in FilterSet]: { set: Set; value: Choice<Set> } }[FilterSet]
  | { set: 'formats'; value: 'fantasy' | 'pickem' | 'predictor' };

type ChosenOptions = { readonly [Option in FilterOption as Option['set']]?: readonly Option['value'][] };

/** What isn't chosen is undefined, or an empty list. */
export interface GamesQuery extends ChosenOptions {
  /** Absent for the default order. */
  sort?: Sort<SortField>;
  fromPeriod?: ChosenPeriod;
  toPeriod?: ChosenPeriod;
  gamePeriods?: readonly ChosenPeriod[];
  onlyInPlay?: true;
}

const emptyQuery: GamesQuery = {};

const queryExtra = pageExtra<GamesQuery | undefined>('browse', undefined);

/** Until the user changes a filter, the section in the address decides: its link may be opened in another tab. */
export function useGamesQuery() {
  const section = useRouteLocation((location) => location?.query.section);
  return useExtra(queryExtra) ?? sectionQuery(section);
}
export const currentGamesQuery = () => currentExtra(queryExtra) ?? sectionQuery(currentLocation()?.query.section);
export const changeGamesQuery = (change: (query: GamesQuery) => GamesQuery) =>
  setExtra(queryExtra, change(currentGamesQuery()));

/** For `navigate`: opens a list with these filters. */
export const withGamesQuery = queryExtra.with;

/** The orders "trending" and "popularity" count as filters, too. */
export const isFiltering = ({ sort, ...filters }: GamesQuery) =>
  sort?.field === 'trending' ||
  sort?.field === 'popularity' ||
  Object.values(filters).some((value) => (Array.isArray(value) ? value.length > 0 : value));

export const hasFiltersOrOrder = (query: GamesQuery) => Boolean(query.sort) || isFiltering(query);

export const isChosen = (query: GamesQuery, { set, value }: FilterOption) =>
  (query[set] as readonly string[] | undefined)?.includes(value) ?? false;

export function toggled(query: GamesQuery, { set, value }: FilterOption): GamesQuery {
  const chosen: readonly string[] = query[set] ?? [];
  const others = chosen.filter((one) => one !== value);
  return { ...query, [set]: others.length < chosen.length ? others : [...chosen, value] };
}

/** Keeps only the order. */
export const withoutFilters = ({ sort }: GamesQuery): GamesQuery => (sort ? { sort } : emptyQuery);

/** Removes the order, or the filters if there is no order. */
export const clearOrderThenFilters = ({ sort, ...filters }: GamesQuery): GamesQuery => (sort ? filters : emptyQuery);

const sectionOptions: Record<LobbySectionKey, FilterOption | SortField> = {
  featured: { set: 'attributes', value: 'featured' },
  prized: { set: 'attributes', value: 'prized' },
  trendingNow: 'trending',
  mostPopular: 'popularity',
  single: { set: 'entryKinds', value: 'single' },
  double: { set: 'entryKinds', value: 'double' },
  triple: { set: 'entryKinds', value: 'triple' },
  teams: { set: 'categories', value: 'teams' },
  countries: { set: 'categories', value: 'countries' },
};

const sections = new Map<string | undefined, GamesQuery>(
  Object.entries(sectionOptions).map(([section, option]) => [
    section,
    typeof option === 'string' ? { sort: { field: option, direction: 'desc' } } : toggled(emptyQuery, option),
  ]),
);

/** Finds all games of a lobby section. */
export const sectionQuery = (section: string | undefined): GamesQuery => sections.get(section) ?? emptyQuery;

const filterSets = Object.keys(gameFilterChoices) as FilterSet[];

/** The filter for the store. An empty set is left out, as it would cause another request. */
export function filterOf({
  sort,
  gamePeriods = [],
  fromPeriod,
  toPeriod,
  onlyInPlay,
  ...sets
}: GamesQuery): GameFilter {
  const boundOf = ({ id, order }: ChosenPeriod) => ({ id, order });
  const chosen = filterSets.filter((set) => sets[set]?.length).map((set) => [set, sets[set]]);
  return {
    ...Object.fromEntries(chosen),
    ...(sort && { sortField: sort.field, sortDirection: sort.direction }),
    ...(gamePeriods.length > 0 && { gamePeriodIds: gamePeriods.map(({ id }) => id) }),
    ...(fromPeriod && { fromPeriod: boundOf(fromPeriod) }),
    ...(toPeriod && { toPeriod: boundOf(toPeriod) }),
    ...(onlyInPlay && { onlyInPlay }),
  };
}
