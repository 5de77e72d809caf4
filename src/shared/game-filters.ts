// How a list of games can be filtered and sorted. One table serves the request, the read from the cache, and the panel and chips on the
// screen.

export type GameStatus = 'upcoming' | 'started' | 'finished';
/** "all" includes every type. */
export type GameType = 'all' | 'league' | 'contest';
export type SortField = 'popularity' | 'trending' | 'startDate' | 'rank' | 'name';

/** The value that a column must have. For ids, `true` means any, and `false` none. */
export interface ColumnRule {
  column: 'isOneOnOne' | 'isFeatured' | 'hasPrizes' | 'entriesLimit' | 'slateType' | 'teamId' | 'countryId';
  is: boolean | number | string;
}

/** The choices of the filter panel in its order, by the set that they belong to. */
export const gameFilterChoices = {
  attributes: {
    multiplayer: { column: 'isOneOnOne', is: false },
    one_on_one: { column: 'isOneOnOne', is: true },
    featured: { column: 'isFeatured', is: true },
    prized: { column: 'hasPrizes', is: true },
  },
  entryKinds: {
    single: { column: 'entriesLimit', is: 1 },
    double: { column: 'entriesLimit', is: 2 },
    triple: { column: 'entriesLimit', is: 3 },
  },
  slateTypes: {
    single: { column: 'slateType', is: 'single' },
    daily: { column: 'slateType', is: 'daily' },
    weekly: { column: 'slateType', is: 'weekly' },
  },
  categories: {
    teams: { column: 'teamId', is: true },
    countries: { column: 'countryId', is: true },
  },
} as const satisfies Record<string, Record<string, ColumnRule>>;

type Choices = typeof gameFilterChoices;
export type FilterSet = keyof Choices;
export type Choice<Set extends FilterSet> = keyof Choices[Set] & string;

/** In the order in which they were chosen. */
type ChosenFilters = { readonly [Set in FilterSet]?: readonly Choice<Set>[] };

export interface PeriodBound {
  id: string;
  order: number;
}

export interface GameFilter extends ChosenFilters {
  status?: GameStatus;
  type?: GameType;
  /** Part of a name. It replaces the other filters; in the lobby, all but `status` and `type`. */
  search?: string;
  sortField?: SortField;
  sortDirection?: 'asc' | 'desc';
  fromPeriod?: PeriodBound;
  toPeriod?: PeriodBound;
  /** Game periods of which a game must cover one. */
  gamePeriodIds?: readonly string[];
  onlyInPlay?: boolean;
}

/** The rules of the chosen values of a set. */
export const rulesOf = <Set extends FilterSet>(set: Set, chosen: readonly Choice<Set>[] = []): ColumnRule[] =>
  chosen.map((value) => (gameFilterChoices[set] as Record<string, ColumnRule>)[value] as ColumnRule);

/** In characters: the lobby ignores shorter searches. */
export const MIN_SEARCH_LENGTH = 3;

const hasSearch = (filter: GameFilter) => Boolean(filter.search);
export const isSearchTooShort = ({ search = '' }: GameFilter) => search.length > 0 && search.length < MIN_SEARCH_LENGTH;

const joinValues = (values: readonly (string | number)[] = []) => (values.length ? values.join('|') : undefined);

/** Whether a list has only team or country leagues. With attributes or entry kinds, it has other games, too. */
export const showsOnlyCategories = ({ attributes = [], entryKinds = [], categories = [] }: GameFilter) =>
  !attributes.length && !entryKinds.length && categories.length > 0;

/** The query of a request for games, in the order in which it is sent. Undefined values are left out. */
export function gamesQuery(filter: GameFilter, perPage: number) {
  const { sortField = 'popularity', sortDirection = 'desc', type, categories = [] } = filter;
  const page = { page: 1, per_page: perPage, statuses: filter.status, sort_by: `${sortField}:${sortDirection}` };
  if (hasSearch(filter)) return { ...page, search: filter.search };
  const countries = categories.includes('countries');
  const teams = categories.includes('teams');
  const sendsOnlyCategories =
    showsOnlyCategories(filter) && !filter.slateTypes?.length && !filter.gamePeriodIds?.length;
  return {
    ...page,
    league_contest_filter: type === 'all' ? undefined : type,
    show_country_leagues: countries,
    show_team_leagues: teams,
    only_in_play: filter.onlyInPlay || undefined,
    from_game_period_id: filter.fromPeriod?.id,
    to_game_period_id: filter.toPeriod?.id,
    ...(sendsOnlyCategories
      ? { only_country_leagues: countries, only_team_leagues: teams }
      : {
          attributes: joinValues(filter.attributes),
          slate_types: joinValues(filter.slateTypes),
          game_period_ids: joinValues(filter.gamePeriodIds),
          limit_entries_to: joinValues(rulesOf('entryKinds', filter.entryKinds).map(({ is }) => Number(is))),
        }),
  };
}

/** A section of the lobby: what its games have in common, and their order. By default, the most popular come first. */
export interface LobbySection {
  rules: readonly ColumnRule[];
  orderBy?: readonly { column: 'order' | 'rostersCount' | 'entrantsCount' | 'trending'; isDescending?: boolean }[];
  /** Leagues that the back end sends only if the query asks for them. */
  categories?: readonly Choice<'categories'>[];
}

const openToAll: readonly ColumnRule[] = [
  { column: 'countryId', is: false },
  { column: 'teamId', is: false },
];
const descending = (column: 'rostersCount' | 'entrantsCount' | 'trending') => ({ column, isDescending: true });

/** The sections of the lobby in their order. */
export const lobbySections = {
  featured: {
    rules: [gameFilterChoices.attributes.featured, ...openToAll],
    orderBy: [{ column: 'order' }, descending('rostersCount'), descending('entrantsCount')],
  },
  trendingNow: {
    rules: openToAll,
    orderBy: [descending('trending'), descending('rostersCount'), descending('entrantsCount')],
  },
  prized: { rules: [gameFilterChoices.attributes.prized, ...openToAll] },
  mostPopular: {
    rules: openToAll,
    orderBy: [descending('rostersCount'), descending('entrantsCount'), descending('trending')],
  },
  triple: { rules: [gameFilterChoices.entryKinds.triple, ...openToAll] },
  double: { rules: [gameFilterChoices.entryKinds.double, ...openToAll] },
  single: { rules: [gameFilterChoices.entryKinds.single, ...openToAll] },
  teams: { rules: [gameFilterChoices.categories.teams], categories: ['teams'] },
  countries: { rules: [gameFilterChoices.categories.countries], categories: ['countries'] },
} as const satisfies Record<string, LobbySection>;
export type LobbySectionKey = keyof typeof lobbySections;
