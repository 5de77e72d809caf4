// What a user has narrowed and sorted the games by: `useGamesQuery()`, and `changeGamesQuery((query) => toggled(query, option))`. It is
// kept with the place, so it is there again after "back" and goes along to the other kind of games.
import { currentPlace, usePlace } from '../../foundation/navigation';
import { currentExtra, pageExtra, setExtra, useExtra } from '../../foundation/page-extra';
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

/** One thing to choose of one set: "featured" of the attributes. */
export type FilterOption =
  | { [Set in FilterSet]: { set: Set; value: Choice<Set> } }[FilterSet]
  | { set: 'formats'; value: 'fantasy' | 'pickem' | 'predictor' };

type Chosen = { readonly [Option in FilterOption as Option['set']]?: readonly Option['value'][] };

/** What isn't chosen is absent. */
export interface GamesQuery extends Chosen {
  /** Absent while the list has the order that it always has. */
  sort?: Sort<SortField>;
  fromPeriod?: ChosenPeriod;
  toPeriod?: ChosenPeriod;
  gamePeriods?: readonly ChosenPeriod[];
  onlyInPlay?: true;
}

const emptyQuery: GamesQuery = {};

const kept = pageExtra<GamesQuery | undefined>('browse', undefined);

/** Until they change, a link to a section of the lobby says which games are meant: it may be opened in another tab, or kept. */
export function useGamesQuery() {
  const section = usePlace((place) => place?.query.section);
  return useExtra(kept) ?? sectionQuery(section);
}
export const currentGamesQuery = () => currentExtra(kept) ?? sectionQuery(currentPlace()?.query.section);
export const changeGamesQuery = (change: (query: GamesQuery) => GamesQuery) =>
  setExtra(kept, change(currentGamesQuery()));

/** For `navigate`: the list begins with these. */
export const withGamesQuery = kept.with;

/** Trending and popular games are a choice of games as much as an order. */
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

/** The filters without the order. */
export const withoutFilters = ({ sort }: GamesQuery): GamesQuery => (sort ? { sort } : emptyQuery);

/** Takes back the order first, where there is one, and only then the filters. */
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

/** All games of a section of the lobby. */
export const sectionQuery = (section: string | undefined): GamesQuery => sections.get(section) ?? emptyQuery;

const filterSets = Object.keys(gameFilterChoices) as FilterSet[];

/** What the store is asked for. A set in which nothing is chosen is left out, so that it makes no other question. */
export function filterOf({
  sort,
  gamePeriods = [],
  fromPeriod,
  toPeriod,
  onlyInPlay,
  ...sets
}: GamesQuery): GameFilter {
  const bound = ({ id, order }: ChosenPeriod) => ({ id, order });
  const chosen = filterSets.filter((set) => sets[set]?.length).map((set) => [set, sets[set]]);
  return {
    ...Object.fromEntries(chosen),
    ...(sort && { sortField: sort.field, sortDirection: sort.direction }),
    ...(gamePeriods.length > 0 && { gamePeriodIds: gamePeriods.map(({ id }) => id) }),
    ...(fromPeriod && { fromPeriod: bound(fromPeriod) }),
    ...(toPeriod && { toPeriod: bound(toPeriod) }),
    ...(onlyInPlay && { onlyInPlay }),
  };
}
