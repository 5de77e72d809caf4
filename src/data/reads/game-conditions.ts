// Which games of the cache a list shows: the same filters as those of its request, as conditions.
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
  isByCategoryAlone,
  type LobbySection,
  rulesOf,
} from '../../shared/game-filters';
import type { SeasonScope } from '../remote';

type Games = typeof games;
type Periods = { startGamePeriod: typeof gamePeriods; endGamePeriod: typeof gamePeriods };

type ListArgs = [game: Games, periods: Periods, filter: GameFilter, context: SeasonContext];

const hasFreePlaces = (game: Games) => or(isNull(game.rostersLimit), lt(game.rostersCount, game.rostersLimit));

const isOfType = (game: Games, { type }: GameFilter) => (type && type !== 'all' ? eq(game.type, type) : undefined);

/** In the lobby, upcoming means that one can still enter: before the start, or while a short game is being played. */
function hasStatus(game: Games, { startGamePeriod: start }: Periods, { status }: GameFilter) {
  const isOpen = or(
    sql`coalesce(${start.startsAt} > ${nowSeconds}, 1)`, // a game period that isn't cached yet says nothing
    and(start.isShortTerm, eq(start.state, 'live'), game.isInPlay, hasFreePlaces(game)),
  );
  return and(status && eq(game.status, status), status === 'upcoming' ? isOpen : undefined);
}

/**
 * Where one's own game stands, whether or not others can still enter: it has started with its first game period, also where the
 * cache hasn't heard of that yet.
 */
export const statusOfOwn = (game: Games, { startGamePeriod: start }: Pick<Periods, 'startGamePeriod'>) =>
  sql<GameStatus>`case
    when ${eq(game.status, 'finished')} then 'finished'
    when ${eq(game.status, 'started')} or ${lte(start.startsAt, nowSeconds)} then 'started'
    else 'upcoming' end`;

function matchesRule(game: Games, { column, is }: ColumnRule): SQL {
  const own = game[column];
  if (column !== 'teamId' && column !== 'countryId') return eq(own, is);
  return is ? isNotNull(own) : isNull(own);
}

const matchesAnyRule = (game: Games, rules: readonly ColumnRule[]) =>
  or(...rules.map((rule) => matchesRule(game, rule)));
const matchesAllRules = (game: Games, rules: readonly ColumnRule[]) =>
  and(...rules.map((rule) => matchesRule(game, rule)));

/** Its place in the season. A day, whose own order is that within its weekend, counts as its weekend. */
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

/** All that narrows a list but its status and its categories, which the lobby and my games take differently. */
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

/** A game is for everybody, or for the people of some countries. */
const isForCountryOf = (game: Games, { userId }: SeasonContext) =>
  or(
    eq(sql`${game.countries}`, ''),
    listIncludes(game.countries, sql`(select ${users.countryId} from ${users} where ${eq(users.id, userId ?? '')})`),
  );

/** Under this name the cache remembers when the back end last gave games of a season's lobby. */
export const lobbyFetchKey = ({ competitionUuid, seasonUuid }: SeasonScope) =>
  `lobby-fetched:${competitionUuid}:${seasonUuid}`;

const LISTED_SECONDS = 15 * 60;

/**
 * Games that the back end no longer lists leave the lobby: those that came a while before its last answer. Without a
 * connection that answer stays the last one, and the lobby stays as it was.
 */
const isStillListed = (game: Games, scope: SeasonScope) => {
  const lastAnswer = sql`(select cast(${cacheEntries.value} as integer) from ${cacheEntries}
    where ${eq(cacheEntries.key, lobbyFetchKey(scope))})`;
  return sql`${game.syncedAt} >= coalesce(${lastAnswer}, ${nowSeconds}) - ${LISTED_SECONDS}`;
};

/** What a user can enter. */
const isOpenTo = (game: Games, context: SeasonContext) =>
  and(
    game.isPublic,
    hasFreePlaces(game),
    isStillListed(game, context),
    not(isEntered(game, context)),
    isForCountryOf(game, context),
  );

/** Leagues of teams and countries are shown only to those who ask for them, and then alone unless more is chosen. */
export function isInLobby(...[game, periods, filter, context]: ListArgs) {
  const wanted = rulesOf('categories', filter.categories);
  const unwanted = rulesOf('categories', ['teams', 'countries']).filter(
    ({ column }) => !wanted.some((rule) => rule.column === column),
  );
  const isOfCategory = isByCategoryAlone(filter)
    ? matchesAnyRule(game, wanted)
    : matchesAllRules(
        game,
        unwanted.map(({ column }) => ({ column, is: false })),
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

const isMadeBy = (game: Games, { userId }: SeasonContext) => eq(game.creatorId, userId?.split('-')[0] ?? '');

/** What a user has entered or created; with a slot, only what its team has entered. */
export function isOwn(slot: number | undefined, ...[game, periods, filter, context]: ListArgs) {
  const isFound = filter.search
    ? contains(game.name, filter.search)
    : and(
        filter.status && eq(statusOfOwn(game, periods), filter.status),
        matchesFilter(game, periods, filter, context),
        matchesAnyRule(game, rulesOf('categories', filter.categories)),
      );
  const isMade = slot === undefined ? isMadeBy(game, context) : undefined;
  return and(or(isMade, isEntered(game, context, slot)), isFound);
}

/** From 1 on; games in which the user has none yet have no place in the order of ranks. */
const givenRank = (rank: SQL) => sql`nullif(max(${rank}, 0), 0)`;

/**
 * The order that a filter asks for; by name when it names no number. What has no value comes last, and of equal games those with more
 * teams come first.
 */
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
    rank: rank && givenRank(rank),
  };
  const term = (sortField !== 'name' && terms[sortField]) || byName(game.name);
  const inOrder = sortDirection === 'desc' ? desc(term) : asc(term);
  return [asc(isNull(term)), inOrder, desc(game.rostersCount), desc(game.entrantsCount)];
}

export const orderBySection = (
  game: Games,
  { orderBy = [{ column: 'rostersCount', isDescending: true }] }: LobbySection,
) => orderBy.map(({ column, isDescending }) => (isDescending ? desc(game[column]) : asc(game[column])));
