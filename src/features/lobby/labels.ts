// The names of game types, lobby sections and filters, and their order.
import type { AppText, AppTextKey } from '../../l10n';
import type { Choice, GameStatus, GameType, LobbySectionKey, SortField } from '../../shared/game-filters';
import { type GameMarkName, gameFormats, slateTypes } from '../../ui/kit/game-marks';
import type { Sort } from '../../ui/kit/sort-bar';
import type { FilterOption } from './games-query';

/**
 * `useGamesSelection` also checks the address against this list and the next one. A type or status
 * that isn't listed falls back to 'all' or 'upcoming'.
 */
export const gameTypes: readonly GameType[] = ['all', 'league', 'contest'];
export const gameStatuses: readonly GameStatus[] = ['upcoming', 'started', 'finished'];

/**
 * As a `Record`, it must name each `GameType`, so a new type doesn't compile without its text.
 */
const namesOfGames: Record<GameType, AppTextKey> = { all: 'games', league: 'leagues', contest: 'contests' };

/** "Leagues", "Contests" or "Games". */
export const gamesLabel = (t: AppText, type: GameType) => t(namesOfGames[type]);

interface SectionRow {
  /** Before the name of the games: "Featured Leagues". */
  prefix: AppTextKey;
  /**
   * Absent for sections that have no mark, such as `mostPopular`.
   */
  mark?: GameMarkName;
}

/**
 * Includes `teams` and `countries`, which aren't among the default sections but can be put first
 * or chosen as categories.
 */
export const sectionRows: Record<LobbySectionKey, SectionRow> = {
  featured: { prefix: 'featuredFilter', mark: 'featured' },
  trendingNow: { prefix: 'trendingFilter', mark: 'trending' },
  prized: { prefix: 'prizedFilter', mark: 'prizes' },
  mostPopular: { prefix: 'popularFilter' },
  triple: { prefix: 'tripleEntryFilter' },
  double: { prefix: 'doubleEntryFilter' },
  single: { prefix: 'singleEntryFilter' },
  teams: { prefix: 'teamPrefix' },
  countries: { prefix: 'countryPrefix' },
};

/** The default order. A season may put another section first. */
const defaultSections: readonly LobbySectionKey[] = [
  'featured',
  'trendingNow',
  'prized',
  'mostPopular',
  'triple',
  'double',
  'single',
];

/**
 * Moves `first` to the front without repeating it: 'prized' gives prized, featured, trendingNow,
 * mostPopular and so on, still seven sections. 'teams' isn't a default section, so it makes eight.
 * Null and undefined give the defaults.
 */
export const sectionsOf = (first: LobbySectionKey | null | undefined): readonly LobbySectionKey[] =>
  first ? [first, ...defaultSections.filter((key) => key !== first)] : defaultSections;

/**
 * The keys are the values used in queries and filters, which is why `one_on_one` differs from its
 * text key.
 */
const attributeLabels: Record<Choice<'attributes'>, AppTextKey> = {
  multiplayer: 'multiplayer',
  one_on_one: 'oneOnOne',
  featured: 'featured',
  prized: 'prized',
};

const entryKindLabels: Record<Choice<'entryKinds'>, AppTextKey> = {
  single: 'singleEntry',
  double: 'doubleEntry',
  triple: 'tripleEntry',
};

/**
 * Each check of `set` narrows the type of `value`, so the lookups need no casts. The last line is
 * left with attributes and entry kinds.
 */
export function optionLabel(t: AppText, { set, value }: FilterOption, type: GameType): string {
  // A category is named together with the games, as in a section title. The two texts are joined
  // without a space, so any space between them has to be part of the prefix.
  if (set === 'categories') return t(sectionRows[value].prefix) + gamesLabel(t, type);
  if (set === 'formats') return t(gameFormats[value].label);
  if (set === 'slateTypes') return t(slateTypes[value].label);
  return t(set === 'attributes' ? attributeLabels[value] : entryKindLabels[value]);
}

interface SortRow {
  label: AppTextKey;
  /** The direction at first, which the user can reverse. */
  direction: Sort['direction'];
  /**
   * Left out of the sort bar unless it is for the user's own games.
   */
  isOwnOnly?: boolean;
}

/**
 * The order of the keys is the order of the options in the sort bar, so moving a row here changes
 * the bar.
 */
export const sortRows: Record<SortField, SortRow> = {
  popularity: { label: 'popularity', direction: 'desc' },
  trending: { label: 'trending', direction: 'desc' },
  name: { label: 'name', direction: 'asc' },
  rank: { label: 'rank', direction: 'asc', isOwnOnly: true },
  startDate: { label: 'startDate', direction: 'asc' },
};
