/*
 * Runs the SQL of the game and choice reads against an in-memory database and compares the rows
 * that come back. A test stores games by name, adds entries where it needs them, and then reads
 * through `foundGames` or `ownGames` with a context that says who is asking. Only the `rows` part
 * of a read is used, so nothing is fetched and the cache holds just what the test has put there.
 * The four game periods and two users stored before each test are shared, and many expected names
 * depend on their orders, start times and countries.
 */
import { beforeEach, expect, test } from 'vitest';
import type { Database } from '../../database/database';
import { memoryDatabase } from '../../database/node';
import type { NewRow } from '../../database/table';
import { cacheEntries } from '../../models/cache-entry';
import { tables } from '../../models/entities';
import { games } from '../../models/game';
import { gameEntries } from '../../models/game-entry';
import { gamePeriods } from '../../models/game-period';
import { pickedPlayers } from '../../models/picked-player';
import { rosters } from '../../models/roster';
import { users } from '../../models/user';
import type { GameFilter, GameStatus } from '../../shared/game-filters';
import { choiceReads } from './choice-reads';
import { lobbyFetchKey } from './game-conditions';
import { gameReads } from './game-reads';

const scope = { competitionUuid: 'motorsport', seasonUuid: '2026' };
/**
 * Start times are relative to the clock because the conditions compare them with the current time.
 * With fixed dates, "next" would sooner or later count as begun and its games would leave the
 * lobby.
 */
const inMinutes = (minutes: number) => new Date(Date.now() + minutes * 60_000);

/**
 * A new database for each test, since names serve as ids and the tests expect exact lists. A game
 * left over from another test would show up in them.
 */
let database: Database;
beforeEach(async () => {
  database = await memoryDatabase(tables);
  await database.transaction((write) => {
    const period = { ...scope, fixtureIds: [], slug: 'round', state: 'default', slateType: 'weekly' };
    write.put(gamePeriods, { ...period, id: 'past', order: 1, startsAt: inMinutes(-1) });
    write.put(gamePeriods, { ...period, id: 'next', order: 2, startsAt: inMinutes(1) });
    write.put(gamePeriods, { ...period, id: 'last', order: 3, startsAt: inMinutes(9) });
    // Has begun like "past", but is short-term and live, so a game in it stays open while it is in
    // play and has free places.
    write.put(gamePeriods, {
      ...period,
      id: 'live',
      order: 4,
      startsAt: inMinutes(-1),
      isShortTerm: true,
      state: 'live',
    });
    // The country decides on games limited to some countries: "ann" matches a list with GB, while
    // "ben" has none and matches only games without a list.
    for (const [id, countryId] of Object.entries({ ann: 'GB', ben: null }))
      write.put(users, { id, externalId: id, firstName: id, lastName: id, favouriteCompetitions: [], countryId });
  });
});

/** Stores games by their names: leagues that every user can enter, but for the given values. */
const store = (valuesByName: Record<string, Partial<NewRow<typeof games>>>) =>
  database.transaction((write) => {
    // The name is also the id, so `enter` can take it as the game. The given values are spread
    // last to replace the defaults. A current `syncedAt` keeps a game within the 15 minutes after
    // which the lobby drops it.
    for (const [name, values] of Object.entries(valuesByName))
      write.put(games, {
        ...scope,
        id: name,
        name,
        type: 'league',
        format: 'fantasy',
        status: 'upcoming',
        gamePeriodIds: [],
        countries: [],
        startGamePeriodId: 'next',
        endGamePeriodId: 'next',
        syncedAt: new Date(),
        ...values,
      });
  });

const ann = { ...scope, userId: 'ann' };
/**
 * A rank of -1 means that the entry has no rank yet.
 */
const enter = (userId: string, gameId: string, slot = 1, rank = -1) =>
  database.transaction((write) => {
    // The slot is part of the id, so that one user can enter the same game with two teams without
    // the second entry replacing the first.
    const id = [userId, gameId, slot].join(':');
    write.put(gameEntries, { ...scope, id, remoteId: id, gameId, userId, type: 'league', slot, rank });
  });

/**
 * The filter is spread after the defaults, so a test can replace the status or the order. Without
 * a user, no entry counts as one's own and no country is known.
 */
const foundNames = async (filter: GameFilter = {}, userId: string | null = null) => {
  const rows = await database.read(
    gameReads.foundGames.rows(
      { ...scope, status: 'upcoming', sortField: 'name', sortDirection: 'asc', ...filter },
      { ...scope, userId },
    ),
  );
  return rows.map(({ name }) => name).join(' ');
};

test('the lobby lists what the user can enter', async () => {
  await store({
    open: {},
    full: { rostersLimit: 5, rostersCount: 5 },
    almost: { rostersLimit: 5, rostersCount: 4 },
    begun: { startGamePeriodId: 'past' },
    live: { startGamePeriodId: 'live', isInPlay: true },
    hidden: { isPublic: false },
    british: { countries: ['IE', 'GB'] },
    entered: {},
    elsewhere: { seasonUuid: '2025' },
  });
  await enter('ann', 'entered');
  expect(await foundNames()).toBe('almost entered live open');
  // A search still keeps to open games: "begun", "hidden" and "elsewhere" contain an "e", too, but
  // stay out.
  expect(await foundNames({ search: 'e' })).toBe('entered live open');
  // Her country brings in "british", and her entry removes "entered". That same entry changes
  // nothing for "ben" below.
  expect(await foundNames({}, 'ann')).toBe('almost british live open');
  expect(await foundNames({}, 'ben')).toBe('almost entered live open');
});

test('a game that the back end no longer lists leaves the lobby, but not while there are no answers', async () => {
  const fetchedAt = (minutes: number) =>
    database.transaction((write) =>
      write.put(cacheEntries, {
        key: lobbyFetchKey(scope),
        value: String(Math.trunc(inMinutes(minutes).getTime() / 1000)),
      }),
    );
  // Without a stored answer, the limit is 15 minutes before now, so 14 minutes pass and 16 don't.
  // A null `syncedAt` makes the comparison null, which excludes "never" in all three cases.
  await store({ kept: { syncedAt: inMinutes(-14) }, gone: { syncedAt: inMinutes(-16) }, never: { syncedAt: null } });
  expect(await foundNames()).toBe('kept');
  await fetchedAt(0);
  expect(await foundNames()).toBe('kept');
  // The limit moves with the last answer: 5 + 15 = 20 minutes ago, so a game synced 16 minutes ago
  // is listed again.
  await fetchedAt(-5); // no answer since
  expect(await foundNames()).toBe('gone kept');
});

// Attributes must all match, so two that exclude each other find nothing, while entry kinds, slate
// types and categories are alternatives. A search ignores attributes and categories, which is why
// "TEA" finds a team league that isn't prized. "_" and "%" are taken literally, not as wildcards.
test.each<[GameFilter, string]>([
  [{}, 'duel plain prized'],
  [{ attributes: ['prized'] }, 'prized'],
  [{ attributes: ['one_on_one', 'multiplayer'] }, ''],
  [{ entryKinds: ['triple', 'single'] }, 'duel plain'],
  [{ categories: ['teams'] }, 'team'],
  [{ categories: ['teams', 'countries'] }, 'country team'],
  [{ categories: ['teams'], attributes: ['multiplayer'] }, 'plain prized team'],
  [{ type: 'contest' }, 'duel'],
  [{ slateTypes: ['daily', 'weekly'] }, 'duel'],
  [{ fromPeriod: { id: 'last', order: 3 } }, 'prized'],
  [{ toPeriod: { id: 'next', order: 2 } }, 'duel plain'],
  [{ gamePeriodIds: ['middle'] }, 'prized'],
  [{ onlyInPlay: true }, ''],
  [{ search: 'TEA', attributes: ['prized'] }, 'team'],
  [{ search: '_' }, ''],
  [{ search: '%' }, ''],
])('%j narrows the lobby', async (filter, names) => {
  // "prized" runs from order 3 to order 4, so it passes `fromPeriod` 3 but fails `toPeriod` 2.
  // "middle" has no row of its own and is found only through the game's list of ids.
  await store({
    plain: {},
    duel: { type: 'contest', isOneOnOne: true, slateType: 'daily', entriesLimit: 3 },
    prized: {
      hasPrizes: true,
      entriesLimit: 2,
      startGamePeriodId: 'last',
      endGamePeriodId: 'live',
      gamePeriodIds: ['last', 'middle', 'live'],
    },
    team: { teamId: '1' },
    country: { countryId: 'GB' },
  });
  expect(await foundNames(filter)).toBe(names);
});

test.each<[GameFilter, string]>([
  [{ fromPeriod: { id: 'next', order: 2 } }, 'last saturday sunday'],
  [{ toPeriod: { id: 'next', order: 2 } }, 'saturday sunday'],
  [{ fromPeriod: { id: 'last', order: 3 } }, 'last'],
  [{ gamePeriodIds: ['next'] }, 'saturday sunday'],
])('with %j, a day counts as its weekend', async (filter, names) => {
  await database.transaction((write) => {
    const day = { ...scope, fixtureIds: [], state: 'default', slateType: 'daily', parentId: 'next', isShortTerm: true };
    // The days' own orders, 1 and 9, lie on either side of the weekend's 2. If they were used,
    // "saturday" would fail `fromPeriod` 2 and "sunday" would fail `toPeriod` 2.
    write.put(gamePeriods, { ...day, id: 'sat', slug: 'sat', order: 1, startsAt: inMinutes(1) });
    write.put(gamePeriods, { ...day, id: 'sun', slug: 'sun', order: 9, startsAt: inMinutes(2) });
  });
  const gameOn = (id: string) => ({ type: 'contest', startGamePeriodId: id, endGamePeriodId: id, gamePeriodIds: [id] });
  await store({ saturday: gameOn('sat'), sunday: gameOn('sun'), last: gameOn('last') });
  expect(await foundNames(filter)).toBe(names);
});

test('games without the value to sort by come last, and of equal ones those with fewer teams', async () => {
  await store({ few: { rostersCount: 1 }, many: { rostersCount: 7 }, hot: { trending: 5 } });
  for (const sortDirection of ['asc', 'desc'] as const) {
    // "many" and "few" tie on `trending`, and 7 rosters go before 1 in both directions, since only
    // the chosen field follows `sortDirection`.
    const names = await foundNames({ sortField: 'trending', sortDirection });
    expect(names).toBe(sortDirection === 'desc' ? 'hot many few' : 'many few hot');
  }
  await store({ made: { creatorId: 'ann', rostersCount: 9 } });
  // The -1 of "many" is read as null, like the rank of "made", which has no entry. Both come last
  // in either direction, "made" first with 9 rosters against 7.
  for (const [name, rank] of Object.entries({ few: 4, many: -1, hot: 2 })) await enter('ann', name, 1, rank);
  const byRank = async (sortDirection: 'asc' | 'desc') => {
    const rows = await database.read(gameReads.ownGames.rows({ ...scope, sortField: 'rank', sortDirection }, ann));
    return rows.map(({ name }) => name).join(' ');
  };
  expect([await byRank('asc'), await byRank('desc')]).toEqual(['hot few made many', 'few hot made many']);
});

test('"My Games" are those that the user has entered or created, without the entries of others', async () => {
  await store({ made: { creatorId: 'ann' }, entered: {}, theirs: {}, a_b: { creatorId: 'ann' } });
  await enter('ann', 'entered', 1, 5);
  await enter('ann', 'entered', 2, -1);
  // A better rank than either of ann's, which must not become her top rank.
  await enter('ben', 'entered', 1, 1);
  await enter('ben', 'theirs');
  const ownGames = async (filter: GameFilter & { slot?: number }) => {
    const rows = await database.read(
      gameReads.ownGames.rows({ ...scope, sortField: 'rank', sortDirection: 'asc', ...filter }, ann),
    );
    return rows.map((game) => [game.name, game.userEntriesCount, game.userTopRank]);
  };
  // Sorted here because "a_b" and "made" tie on every term of the query, which leaves their order
  // open.
  expect((await ownGames({})).sort()).toEqual([
    ['a_b', 0, null],
    ['entered', 2, 5],
    ['made', 0, null],
  ]);
  expect(await ownGames({ search: '_' })).toEqual([['a_b', 0, null]]);
  // The slot only selects the games. The count and the top rank still cover both of her entries,
  // and games she has merely created are left out.
  expect(await ownGames({ slot: 2 })).toEqual([['entered', 2, 5]]);
  expect(await ownGames({ slot: 3 })).toEqual([]);
});

test('a league has the game periods that its creator has chosen one by one', async () => {
  await store({ some: { hasCustomLength: true, gamePeriodIds: ['next', 'live'] }, range: { gamePeriodIds: ['next'] } });
  const season = { ...scope, status: 'upcoming', sortField: 'name', sortDirection: 'desc' } as const;
  const rows = await database.read(gameReads.foundGames.rows(season, ann));
  // "some" comes first in descending order. "range" has a period in its list, too, but without
  // `hasCustomLength` it gets no chosen periods.
  expect(rows.map(({ chosenPeriods }) => chosenPeriods.map(({ order }) => order))).toEqual([[2, 4], []]);
});

test('each of "My Games" is under one tab, whether or not others can still enter', async () => {
  const live = { type: 'contest', startGamePeriodId: 'live', endGamePeriodId: 'live', isInPlay: true };
  // Most keep the cached status "upcoming", so the start time decides: "begunOffline" and the
  // raced games count as started. Without a period the comparison is null and "unknown" stays
  // upcoming. "over" has begun as well, but "finished" is checked first.
  await store({
    next: {},
    full: { rostersLimit: 2, rostersCount: 2 },
    unknown: { startGamePeriodId: null, endGamePeriodId: null },
    raced: live,
    racedAndFull: { ...live, rostersLimit: 2, rostersCount: 2 },
    begunOffline: { startGamePeriodId: 'past' },
    begun: { startGamePeriodId: 'past', status: 'started' },
    over: { startGamePeriodId: 'past', status: 'finished' },
  });
  // None of these games has a creator, so the entries are what makes them ann's.
  for (const game of ['next', 'full', 'unknown', 'raced', 'racedAndFull', 'begunOffline', 'begun', 'over'])
    await enter('ann', game);
  const filter = { ...scope, sortField: 'name', sortDirection: 'asc' } as const;
  const namesUnder = async (status: GameStatus) =>
    (await database.read(gameReads.ownGames.rows({ ...filter, status }, ann))).map(({ name }) => name).join(' ');
  expect(await namesUnder('upcoming')).toBe('full next unknown');
  expect(await namesUnder('started')).toBe('begun begunOffline raced racedAndFull');
  expect(await namesUnder('finished')).toBe('over');
  const statuses = await database.read(gameReads.ownGameStatuses.rows({ ...scope, type: 'contest' }, ann));
  expect(statuses.map(({ status }) => status)).toEqual(['started', 'started']);
});

test('selectors offer the played game periods, picked players and prices of the cache', async () => {
  const season = { ...scope, type: 'team', gamePeriodId: 'next' } as const;
  await store({ entered: {} });
  await enter('ann', 'entered', 2);
  await enter('ben', 'entered', 1);
  await database.transaction((write) => {
    // Only ann's second team is in the game. Her first is a team that hasn't entered, and ben's
    // has entered but belongs to someone else, so their periods and players must not be offered.
    for (const [userId, slot, gamePeriodId] of [
      ['ann', 1, 'past'],
      ['ann', 2, 'next'],
      ['ben', 1, 'last'],
    ] as const) {
      const id = `${userId}${slot}`;
      write.put(rosters, {
        ...scope,
        id,
        externalId: id,
        userId,
        userExternalId: '1',
        slot,
        gamePeriodId,
        type: 'team',
      });
      const pick = { ...scope, id, rosterId: id, playerId: `p${id}`, gamePeriodId, teamId: '1', pitchPositionId: '1' };
      write.put(pickedPlayers, { ...pick, streaks: [] });
    }
  });
  const played = await database.read(choiceReads.playedGamePeriods.rows({ ...scope, gameId: 'entered' }, ann));
  expect(played.map(({ id }) => id)).toEqual(['next']);
  expect(await database.read(choiceReads.pickedPlayers.rows(season, ann))).toEqual([
    { playerId: 'pann2', roster: { slot: 2 } },
  ]);
  // With no prices stored, both ends are 0 rather than null.
  expect(await database.read(choiceReads.priceRange.rows(scope, ann))).toEqual([{ lowest: 0, highest: 0 }]);
});
