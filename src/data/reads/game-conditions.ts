// SQL conditions for lists of games, with the same filters as their requests.
import { and, asc, desc, eq, gte, isNotNull, isNull, lt, lte, not, or, type SQL, sql } from 'drizzle-orm';
import { byName, contains, listIncludes } from '../../database/conditions';
import { from, type SeasonContext } from '../../database/scope';
import { nowSeconds } from '../../database/select';
import { cacheEntries } from '../../models/cache-entry';
import type { games } from '../../models/game';
import { gameEntries } from '../../models/game-entry';
import { gamePeriods } from '../../models/game-period';
import { users } from '../../models/user';
import {
  type ColumnRule,
  type GameFilter,
  type GameStatus,
  type LobbySection,
  rulesOf,
  showsOnlyCategories,
} from '../../shared/game-filters';
import type { SeasonScope } from '../remote';

type Games = typeof games;
type Periods = { startGamePeriod: typeof gamePeriods; endGamePeriod: typeof gamePeriods };

type ListArgs = [game: Games, periods: Periods, filter: GameFilter, context: SeasonContext];

const hasFreePlaces = (game: Games) => or(isNull(game.rostersLimit), lt(game.rostersCount, game.rostersLimit));

const isOfType = (game: Games, { type }: GameFilter) => (type && type !== 'all' ? eq(game.type, type) : undefined);

/** In the lobby, an "upcoming" game is one that is still open: before its start, or while a short in-play game runs. */
function hasStatus(game: Games, { startGamePeriod: start }: Periods, { status }: GameFilter) {
  const isOpen = or(
    sql`coalesce(${start.startsAt} > ${nowSeconds}, 1)`, // open, too, if the game period isn't cached yet
    and(start.isShortTerm, eq(start.state, 'live'), game.isInPlay, hasFreePlaces(game)),
  );
  return and(status && eq(game.status, status), status === 'upcoming' ? isOpen : undefined);
}

/**
 * The status of one of the user's games, whether or not others can still enter. It starts with its first game period, even if the cached
 * status is older.
 */
export const statusOfOwnGame = (game: Games, { startGamePeriod: start }: Pick<Periods, 'startGamePeriod'>) =>
  sql<GameStatus>`case
    when ${eq(game.status, 'finished')} then 'finished'
    when ${eq(game.status, 'started')} or ${lte(start.startsAt, nowSeconds)} then 'started'
    else 'upcoming' end`;

function matchesRule(game: Games, { column, is }: ColumnRule): SQL {
  const value = game[column];
  if (column !== 'teamId' && column !== 'countryId') return eq(value, is);
  return is ? isNotNull(value) : isNull(value);
}

const matchesAnyRule = (game: Games, rules: readonly ColumnRule[]) =>
  or(...rules.map((rule) => matchesRule(game, rule)));
const matchesAllRules = (game: Games, rules: readonly ColumnRule[]) =>
  and(...rules.map((rule) => matchesRule(game, rule)));

/** The order of a period in the season. A day has that of its weekend, since its own is the one within the weekend. */
const seasonOrderOf = ({ order, parentId }: typeof gamePeriods, context: SeasonContext) =>
  sql`iif(${parentId} is null, ${order},
    (select ${gamePeriods.order} ${from(gamePeriods, context, eq(gamePeriods.id, parentId))}))`;

function coversPeriods(...[game, { startGamePeriod: start, endGamePeriod: end }, filter, context]: ListArgs) {
  const { gamePeriodIds = [], fromPeriod, toPeriod } = filter;
  const covers = (id: string) =>
    or(
      eq(game.startGamePeriodId, id),
      eq(game.endGamePeriodId, id),
      listIncludes(game.gamePeriodIds, id),
      eq(start.parentId, id),
    );
  if (gamePeriodIds.length) return or(...gamePeriodIds.map(covers));
  return and(
    fromPeriod && gte(seasonOrderOf(start, context), fromPeriod.order),
    toPeriod && lte(seasonOrderOf(end, context), toPeriod.order),
  );
}

/** All filters but the search, the status and the categories, which the lobby and "My Games" treat differently. */
const matchesFilter = (...[game, periods, filter, context]: ListArgs) =>
  and(
    isOfType(game, filter),
    matchesAllRules(game, rulesOf('attributes', filter.attributes)),
    matchesAnyRule(game, rulesOf('entryKinds', filter.entryKinds)),
    matchesAnyRule(game, rulesOf('slateTypes', filter.slateTypes)),
    coversPeriods(game, periods, filter, context),
    filter.onlyInPlay ? game.isInPlay : undefined,
  );

function isEntered(game: Games, context: SeasonContext, slot?: number) {
  const isInSlot = slot === undefined ? undefined : eq(gameEntries.slot, slot);
  return sql`exists (select 1 ${from(gameEntries, context, and(eq(gameEntries.gameId, game.id), isInSlot))})`;
}

/** Games may be only for users from some countries. */
const isForCountryOf = (game: Games, { userId }: SeasonContext) =>
  or(
    eq(sql`${game.countries}`, ''),
    listIncludes(game.countries, sql`(select ${users.countryId} from ${users} where ${eq(users.id, userId ?? '')})`),
  );

/** The cache entry with the time of the last answer for a season's lobby. */
export const lobbyFetchKey = ({ competitionUuid, seasonUuid }: SeasonScope) =>
  `lobby-fetched:${competitionUuid}:${seasonUuid}`;

const LISTED_SECONDS = 15 * 60;

/** Excludes games that the back end last sent more than `LISTED_SECONDS` before its last answer. Offline, all games stay. */
const isStillListed = (game: Games, scope: SeasonScope) => {
  const lastAnswer = sql`(select cast(${cacheEntries.value} as integer) from ${cacheEntries}
    where ${eq(cacheEntries.key, lobbyFetchKey(scope))})`;
  return sql`${game.syncedAt} >= coalesce(${lastAnswer}, ${nowSeconds}) - ${LISTED_SECONDS}`;
};

/** Games that the user can enter. */
const isOpenTo = (game: Games, context: SeasonContext) =>
  and(
    game.isPublic,
    hasFreePlaces(game),
    isStillListed(game, context),
    not(isEntered(game, context)),
    isForCountryOf(game, context),
  );

/**
 * Leagues for a team or a country are listed only if their category is chosen. Other games are then left out, unless attributes or entry
 * kinds are chosen, too. A search ignores the categories.
 */
export function isInLobby(...[game, periods, filter, context]: ListArgs) {
  const chosenRules = rulesOf('categories', filter.categories);
  const notChosenRules = rulesOf('categories', ['teams', 'countries']).filter(
    ({ column }) => !chosenRules.some((rule) => rule.column === column),
  );
  const isOfCategory = showsOnlyCategories(filter)
    ? matchesAnyRule(game, chosenRules)
    : matchesAllRules(
        game,
        notChosenRules.map(({ column }) => ({ column, is: false })),
      );
  const isFound = filter.search
    ? and(contains(game.name, filter.search), isOfType(game, filter))
    : and(matchesFilter(game, periods, filter, context), isOfCategory);
  return and(isOpenTo(game, context), hasStatus(game, periods, filter), isFound);
}

export const isInSection = (section: LobbySection, ...[game, periods, filter, context]: ListArgs) =>
  and(
    isOpenTo(game, context),
    hasStatus(game, periods, filter),
    isOfType(game, filter),
    matchesAllRules(game, section.rules),
  );

const isCreatedByUser = (game: Games, { userId }: SeasonContext) => eq(game.creatorId, userId?.split('-')[0] ?? '');

/** Games that the user has entered or created. With a slot, only those that its team has entered. */
export function isOwnGame(slot: number | undefined, ...[game, periods, filter, context]: ListArgs) {
  const isFound = filter.search
    ? contains(game.name, filter.search)
    : and(
        filter.status && eq(statusOfOwnGame(game, periods), filter.status),
        matchesFilter(game, periods, filter, context),
        matchesAnyRule(game, rulesOf('categories', filter.categories)),
      );
  const isCreated = slot === undefined ? isCreatedByUser(game, context) : undefined;
  return and(or(isCreated, isEntered(game, context, slot)), isFound);
}

/** Null if the user has no rank in the game yet, which is stored as -1. */
const rankOrNull = (rank: SQL) => sql`nullif(max(${rank}, 0), 0)`;

/** Sorts by name if `rank` is needed but missing. Games without a value come last, and of equal ones, those with more teams first. */
export function orderByFilter(
  { sortField = 'popularity', sortDirection = 'desc' }: GameFilter,
  game: Games,
  { startGamePeriod }: Periods,
  rank?: SQL,
) {
  const terms = {
    startDate: startGamePeriod.startsAt,
    popularity: game.rostersCount,
    trending: game.trending,
    rank: rank && rankOrNull(rank),
  };
  const term = (sortField !== 'name' && terms[sortField]) || byName(game.name);
  const inOrder = sortDirection === 'desc' ? desc(term) : asc(term);
  return [asc(isNull(term)), inOrder, desc(game.rostersCount), desc(game.entrantsCount)];
}

export const orderBySection = (
  game: Games,
  { orderBy = [{ column: 'rostersCount', isDescending: true }] }: LobbySection,
) => orderBy.map(({ column, isDescending }) => (isDescending ? desc(game[column]) : asc(game[column])));
