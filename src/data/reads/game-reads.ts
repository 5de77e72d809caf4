// Leagues and contests: those that the user can enter, and the user's own.
import { type SeasonScope, seasonScopeOf } from '../../database/scope';
import { cacheEntries } from '../../models/cache-entry';
import { select } from '../../models/entities';
import { ownEntries } from '../../models/game-entry';
import { now } from '../../shared/clock';
import {
  type GameFilter,
  type GameStatus,
  type GameType,
  gamesQuery,
  isSearchTooShort,
  type LobbySection,
  type LobbySectionKey,
  lobbySections,
} from '../../shared/game-filters';
import { firstGameCalls } from '../calls/first-game-calls';
import type { GameCall } from '../calls/game-call';
import { fetchAndStore } from '../fetch-and-store';
import type { Services } from '../services';
import {
  isInLobby,
  isInSection,
  isOwnGame,
  lobbyFetchKey,
  orderByFilter,
  orderBySection,
  statusOfOwnGame,
} from './game-conditions';
import { read, seasonRead } from './read';

/** Fetches all entries of the user, and deletes those from the cache that the back end no longer has. */
export async function fetchOwnEntries(season: SeasonScope, services: Services) {
  if (services.user().userId === null) return;
  const calls = [firstGameCalls.gameEntries, firstGameCalls.contestEntries];
  await Promise.all(calls.map((call) => fetchAndStore(services, call(season))));
}

const LOBBY_SIZE = 25;
const SECTION_SIZE = 20;
const FRESH_SECONDS = 60;

/** What a tile or a row of a list shows of a game. */
const tile = {
  fields: [
    'id',
    'type',
    'format',
    'status',
    'name',
    'slug',
    'slateType',
    'gamePeriodIds',
    'teamId',
    'countryId',
    'creatorId',
    'customAvatarUrl',
    'customCoverUrl',
    'entrantsCount',
    'rostersCount',
    'rostersLimit',
    'entriesLimit',
    'trending',
    'isInPlay',
    'isOneOnOne',
    'isGlobal',
    'isFeatured',
    'isPublic',
    'hasPrizes',
  ],
  with: {
    avatar: { fields: ['url'] },
    cover: { fields: ['url'] },
    team: { fields: ['name', 'badgeImageUrl', 'primaryColor'] },
    startGamePeriod: { fields: ['id', 'name', 'shortName', 'state', 'startsAt', 'isCancelled', 'isShortTerm'] },
    endGamePeriod: { fields: ['id', 'name', 'shortName'] },
    chosenPeriods: { fields: ['name', 'shortName', 'order'] },
  },
} as const;

/** Fetches games for the lobby, and stores the time, so that games that are no longer listed can be excluded. */
const fetchLobby = (services: Services, scope: SeasonScope, call: GameCall) =>
  fetchAndStore(services, call, (write) =>
    write.put(cacheEntries, { key: lobbyFetchKey(scope), value: String(Math.trunc(now() / 1000)) }),
  );

const upcoming = (type: GameType): GameFilter => ({ status: 'upcoming', type });

interface SectionArgs extends SeasonScope {
  section: LobbySectionKey;
  type: GameType;
  status: GameStatus;
}

const categoriesOf = (section: LobbySectionKey) => (lobbySections[section] as LobbySection).categories ?? [];

interface OwnGamesArgs extends SeasonScope, GameFilter {
  /** Only games that this team of the user has entered. */
  slot?: number;
}

export const gameReads = {
  /** Games that the user can enter now. */
  lobbyGames: read({
    freshness: FRESH_SECONDS,
    rows: ({ type = 'all' }: SeasonScope & { type?: GameType }, context) => {
      const filter = upcoming(type);
      return select('games', context, {
        ...tile,
        where: (game, related) => isInLobby(game, related, filter, context),
        orderBy: (game, related) => orderByFilter(filter, game, related),
        limit: LOBBY_SIZE,
      });
    },
    fetch: ({ type = 'all', ...scope }, services) => {
      const query = gamesQuery(upcoming(type), LOBBY_SIZE);
      return fetchLobby(services, scope, firstGameCalls.lobbyGames({ ...scope, status: 'upcoming', query }));
    },
  }),

  /** One section of the lobby. Nearly all sections share one request. */
  lobbySection: read({
    sharedFetchKey: ({ status, type, section }: SectionArgs) =>
      ['lobby-sections', status, type, ...categoriesOf(section)].join(':'),
    freshness: FRESH_SECONDS,
    rows: ({ section: key, ...filter }, context) => {
      const section = lobbySections[key];
      return select('games', context, {
        ...tile,
        where: (game, related) => isInSection(section, game, related, filter, context),
        orderBy: (game) => orderBySection(game, section),
        limit: SECTION_SIZE,
      });
    },
    fetch: ({ status, type, section, ...scope }, services) => {
      const query = gamesQuery({ status, type, categories: categoriesOf(section) }, SECTION_SIZE);
      return fetchLobby(services, scope, firstGameCalls.games({ ...scope, query }));
    },
  }),

  /** Games that match a search or filters, and that the user can enter. */
  foundGames: read({
    freshness: FRESH_SECONDS,
    rows: (filter: SeasonScope & GameFilter, context) =>
      select('games', context, {
        ...tile,
        where: (game, related) => isInLobby(game, related, filter, context),
        orderBy: (game, related) => orderByFilter(filter, game, related),
        limit: LOBBY_SIZE,
      }),
    fetch: async (args, services) => {
      if (isSearchTooShort(args)) return;
      const scope = seasonScopeOf(args);
      const query = gamesQuery(args, LOBBY_SIZE);
      await fetchLobby(services, scope, firstGameCalls.games({ ...scope, query }));
    },
  }),

  /** For the lobby, which leaves out games that the user has entered, even if "My Games" was never opened. */
  enteredGames: seasonRead('gameEntries', { fields: ['gameId'], fetch: fetchOwnEntries, freshness: FRESH_SECONDS }),

  /** The status of each of the user's games, for the tabs of "My Games". */
  ownGameStatuses: read({
    rows: ({ type }: SeasonScope & { type: GameType }, context) =>
      select('games', context, {
        fields: ['id'],
        with: { startGamePeriod: { fields: ['id'] }, endGamePeriod: { fields: ['id'] } },
        extras: (game, periods) => ({ status: statusOfOwnGame(game, periods) }),
        where: (game, periods) => isOwnGame(undefined, game, periods, { type }, context),
      }),
  }),

  /** Games that the user has entered or created. A search only covers the cache. */
  ownGames: read({
    freshness: FRESH_SECONDS,
    rows: ({ slot, ...filter }: OwnGamesArgs, context) => {
      const entryExtras = ownEntries(context);
      return select('games', context, {
        ...tile,
        extras: entryExtras,
        where: (game, related) => isOwnGame(slot, game, related, filter, context),
        orderBy: (game, related) => orderByFilter(filter, game, related, entryExtras(game).userTopRank),
      });
    },
    fetch: async ({ search, slot, ...args }, services) => {
      if (search || services.user().userId === null) return;
      const scope = seasonScopeOf(args);
      const createdGames = firstGameCalls.games({ ...scope, query: { mine: true } });
      await Promise.all([
        fetchOwnEntries(scope, services),
        slot === undefined && fetchAndStore(services, createdGames),
      ]);
    },
  }),
};
