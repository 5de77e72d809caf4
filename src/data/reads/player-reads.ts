// Teams, positions and players, with what players have scored, and charts of their prices and sentiment.
import { and, asc, between, desc, eq, inArray, not, or, type SQL, sql } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import { byName, contains, listIncludes } from '../../database/conditions';
import { from, type SeasonContext, type SeasonScope, seasonScopeOf } from '../../database/scope';
import { select } from '../../models/entities';
import { eventRosterSlots, events } from '../../models/event';
import { gamePeriods } from '../../models/game-period';
import { pickedPlayers } from '../../models/picked-player';
import type { players } from '../../models/player';
import { isFavouriteTeam } from '../../models/team';
import type { PlayerFilter, PlayerSort, PlayerSortField } from '../../shared/player-list';
import { OVERALL } from '../../shared/rosters';
import { gameCalls } from '../calls/game-calls';
import { ensurePlayersAndTeams, ensureSeason } from '../ensure-cached';
import { fetchAndStore, fetchShared } from '../fetch-and-store';
import type { Services } from '../services';
import { read, seasonRead } from './read';

/** Without a game period, the players of the whole season. */
type PlayersArgs = SeasonScope & { gamePeriodId?: string };
type PlayerEventsArgs = SeasonScope & {
  playerId: string;
  /** An earlier season than the current one. */
  pastSeason?: string;
  gamePeriodId?: string;
};

type RosterEventsArgs = SeasonScope & { rosterId: string; externalId: string; gamePeriodId: string };

type PlayersListArgs = PlayersArgs & PlayerFilter & { sort: PlayerSort };

async function fetchPlayers(args: PlayersArgs, services: Services) {
  await ensureSeason(services, args);
  await fetchShared(services, gameCalls.players(args));
}

/** Screens that list the players of the same period share one request. */
const byPeriod = { sharedFetchKey: ({ gamePeriodId }: PlayersArgs) => `players:${gamePeriodId}`, fetch: fetchPlayers };

/** Only what a row shows, and what a team needs of its players: a page needs time to read a thousand players. */
export const listedFields = [
  'id',
  'positionId',
  'teamId',
  'shortName',
  'firstName',
  'lastName',
  'isBlank',
  'listImageUrl',
  'slotImageUrl',
  'price',
  'prices',
  'seasonScore',
  'scorePerGroupingEntity',
  'pickedPercentage',
  'probabilityPriceWillChange',
  'streaks',
] as const;

/** Null for fields without a column. The read sorts by name then, and `sortPlayers` on the page by the field. */
const sortColumns = (player: typeof players): Record<PlayerSortField, SQLiteColumn | null> => ({
  name: null,
  team: null,
  price_change: null,
  price: player.price,
  points: player.seasonScore,
  fppm: player.scorePerGroupingEntity,
  fixtures: player.fixturesCount,
  picked_percentage: player.pickedPercentage,
  sentiment: player.probabilityPriceWillChange,
});

/** What the user may search for: the short name, or both parts of the full name in either order. */
const namesOf = ({ shortName, firstName, lastName }: typeof players) => [
  shortName,
  sql`concat_ws(' ', ${firstName}, ${lastName})`,
  sql`concat_ws(' ', ${lastName}, ${firstName})`,
];

/** Events have the ids of their weekend and session. The events of a day are those of its sessions. */
function isOfPeriod(event: typeof events, id: string, context: SeasonContext): SQL | undefined {
  const isDayOf = and(
    eq(gamePeriods.id, id),
    eq(gamePeriods.parentId, event.gamePeriodId),
    listIncludes(gamePeriods.fixtureIds, sql`${event.fixtureId}`),
  );
  return or(eq(event.gamePeriodId, id), sql`exists (select 1 ${from(gamePeriods, context, isDayOf)})`);
}

/** What a team's players have done in its game period. */
const isOfRoster = (event: typeof events, { rosterId, gamePeriodId }: RosterEventsArgs, context: SeasonContext) => {
  const picks = from(pickedPlayers, context, eq(pickedPlayers.rosterId, rosterId));
  return and(
    isOfPeriod(event, gamePeriodId, context),
    sql`${event.playerId} in (select ${pickedPlayers.playerId} ${picks})`,
  );
};

export const playerReads = {
  teams: seasonRead('teams', {
    fetch: (season, services) => fetchShared(services, gameCalls.teams(season)),
    freshness: 60,
    extras: (team, context) => ({ isFavourite: isFavouriteTeam(team, context) }),
    orderBy: (team) => [byName(team.name)],
  }),
  /** Fetched with their season. Flex positions are places in a team that take any player, but not positions of players. */
  pitchPositions: seasonRead('pitchPositions', {
    where: (position, { hasFlex }: SeasonScope & { hasFlex?: boolean }) => (hasFlex ? undefined : not(position.isFlex)),
    fetch: (season, services) => ensureSeason(services, season),
    orderBy: (position) => [position.order],
  }),
  /** A list to choose from, sorted by a column and then by name. `sortPlayers` on the page sorts by the other fields. */
  playersList: seasonRead('players', {
    ...byPeriod,
    fields: listedFields,
    with: {
      team: { fields: ['id', 'name', 'abbreviation', 'primaryColor', 'onPrimaryColor', 'jerseyImageUrl'] },
      pitchPosition: { fields: ['id', 'uuid', 'slug', 'name', 'abbreviation'] },
    },
    where: (player, { gamePeriodId = OVERALL, positionId, teamIds, prices, search }: PlayersListArgs) =>
      and(
        eq(player.gamePeriodId, gamePeriodId),
        not(player.hidden),
        positionId === undefined ? undefined : eq(player.positionId, positionId),
        teamIds?.length ? inArray(player.teamId, [...teamIds]) : undefined,
        prices && between(player.price, ...prices),
        search ? or(...namesOf(player).map((name) => contains(name, search))) : undefined,
      ),
    orderBy: (player, { sort: { field, direction } }) => {
      const order = direction === 'asc' ? asc : desc;
      const column = sortColumns(player)[field];
      const names = [player.lastName, player.firstName, player.shortName].map((name) => order(byName(name)));
      return column ? [order(column), ...names] : names;
    },
  }),
  /** Refetches the players of a list each minute during a race. The list reads them: one row is enough here. */
  racingPlayers: seasonRead('players', {
    ...byPeriod,
    fields: ['id'],
    where: (player, { gamePeriodId = OVERALL }: PlayersArgs) => eq(player.gamePeriodId, gamePeriodId),
    limit: 1,
    freshness: 60,
  }),
  /** Players by their ids. With a game period, they have its prices for lineups. */
  pickablePlayers: seasonRead('players', {
    ...byPeriod,
    with: { team: {}, pitchPosition: {} },
    where: (player, { gamePeriodId = OVERALL, playerIds }: PlayersArgs & { playerIds: readonly string[] }) =>
      and(eq(player.gamePeriodId, gamePeriodId), inArray(player.id, [...playerIds])),
  }),
  playerEvents: read({
    sharedFetchKey: ({ playerId, pastSeason }: PlayerEventsArgs) => `player-events:${playerId}:${pastSeason}`,
    freshness: 60,
    rows: ({ playerId, pastSeason, gamePeriodId }, current) => {
      const context = { ...current, seasonUuid: pastSeason ?? current.seasonUuid };
      return select('events', context, {
        where: (event) =>
          and(eq(event.playerId, playerId), gamePeriodId ? isOfPeriod(event, gamePeriodId, context) : undefined),
        orderBy: (event) => [desc(event.points)],
      });
    },
    fetch: ({ pastSeason, gamePeriodId: _, ...args }, services) =>
      fetchAndStore(
        services,
        pastSeason ? gameCalls.pastPlayerEvents({ ...args, season: pastSeason }) : gameCalls.playerEvents(args),
      ),
  }),
  rosterEvents: seasonRead('events', {
    freshness: 60,
    where: isOfRoster,
    orderBy: (event) => [desc(event.points)],
    fetch: (args, services) => {
      const season = seasonScopeOf(args);
      const call = gameCalls.events({ ...season, query: { picked_team_global_id: args.externalId } });
      const where = isOfRoster(events, args, { ...season, ...services.user() });
      return fetchAndStore(services, { ...call, replace: { table: events, where } });
    },
  }),
  /** What was scored over the season for one of the user's slots, also by players who have left it. */
  slotEvents: seasonRead('events', {
    freshness: 60,
    alsoFetch: ensurePlayersAndTeams,
    with: { player: { with: { team: {}, pitchPosition: {} } } },
    where: (event, { slot, type }: SeasonScope & { slot: number; type: string }, context) => {
      const isOfSlot = and(eq(eventRosterSlots.slot, slot), eq(eventRosterSlots.type, type));
      return sql`${event.id} in (select ${eventRosterSlots.eventId} ${from(eventRosterSlots, context, isOfSlot)})`;
    },
    orderBy: (event) => [desc(event.points)],
    call: gameCalls.slotEvents,
  }),
  /** Fetched by the operation `refreshCharts`. */
  playerSentimentCharts: seasonRead('playerSentimentCharts', {
    where: (chart, { playerIds }: SeasonScope & { playerIds: readonly string[] }) =>
      inArray(chart.playerId, [...playerIds]),
  }),
};
