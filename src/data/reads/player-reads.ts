// Teams, positions and players, with what a player has scored and how prices and moods have moved.
import { and, desc, eq, inArray, not, or, type SQL, sql } from 'drizzle-orm';
import { lists } from '../../database/conditions';
import { select } from '../../models/entities';
import type { events } from '../../models/event';
import { gamePeriods } from '../../models/game-period';
import { isFavouriteTeam } from '../../models/team';
import { OVERALL } from '../../shared/rosters';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import type { SeasonScope } from '../remote';
import { ensureSeason } from '../season-rules';
import { read } from './read';
import { isInSeason, seasonKey } from './season-condition';

/** Without a game period, the players as the whole season sees them. */
type Players = SeasonScope & { gamePeriodId?: string };
type PlayerEvents = SeasonScope & {
  playerId: string;
  /** An earlier season than the current one. */
  pastSeason?: string;
  gamePeriodId?: string;
};

/** Events stand under their weekend, with their session. Those of a day are the ones of its sessions. */
const isOfPeriod = (event: typeof events, id: string): SQL | undefined =>
  or(
    eq(event.gamePeriodId, id),
    sql`exists (select 1 from ${gamePeriods} where ${and(
      eq(gamePeriods.id, id),
      eq(gamePeriods.competitionUuid, event.competitionUuid),
      eq(gamePeriods.seasonUuid, event.seasonUuid),
      eq(gamePeriods.parentId, event.gamePeriodId),
      lists(gamePeriods.fixtureIds, sql`${event.fixtureId}`),
    )})`,
  );

export const playerReads = {
  teams: read({
    key: (args: SeasonScope) => seasonKey('teams', args),
    freshness: 60,
    rows: (args, user) =>
      select(
        'teams',
        user,
        {},
        {
          extras: (team) => ({ isFavourite: isFavouriteTeam(team, user) }),
          where: (team) => isInSeason(team, args),
          orderBy: (team) => [team.name],
        },
      ),
    fetch: (args, services) => fetchList(services, gameCalls.teams(args)),
  }),
  /** They come with their season. */
  pitchPositions: read({
    key: (args: SeasonScope) => seasonKey('pitch-positions', args),
    rows: (args, user) =>
      select(
        'pitchPositions',
        user,
        {},
        {
          where: (position) => and(isInSeason(position, args), not(position.isFlex)),
          orderBy: (position) => [position.order],
        },
      ),
    fetch: (args, services) => ensureSeason(services, args),
  }),
  players: read({
    key: (args: Players) => seasonKey('players', args, args.gamePeriodId),
    rows: (args, user) =>
      select(
        'players',
        user,
        { with: { team: {}, pitchPosition: {}, favourite: {}, driverProfile: {}, constructorProfile: {} } },
        {
          where: (player) => and(isInSeason(player, args), eq(player.gamePeriodId, args.gamePeriodId ?? OVERALL)),
          orderBy: (player) => [desc(player.seasonScore), desc(player.firstName), desc(player.lastName)],
        },
      ),
    fetch: async (args, services) => {
      await ensureSeason(services, args);
      await fetchList(services, gameCalls.players(args));
    },
  }),
  playerEvents: read({
    key: (args: PlayerEvents) => seasonKey('player-events', args, args.playerId, args.pastSeason),
    freshness: 60,
    rows: ({ playerId, pastSeason, gamePeriodId, ...scope }, user) =>
      select(
        'events',
        user,
        { with: { fixture: {} } },
        {
          where: (event) =>
            and(
              isInSeason(event, { ...scope, seasonUuid: pastSeason ?? scope.seasonUuid }),
              eq(event.playerId, playerId),
              gamePeriodId ? isOfPeriod(event, gamePeriodId) : undefined,
            ),
          orderBy: (event) => [desc(event.points)],
        },
      ),
    fetch: ({ pastSeason, gamePeriodId: _, ...args }, services) =>
      fetchList(
        services,
        pastSeason ? gameCalls.pastPlayerEvents({ ...args, season: pastSeason }) : gameCalls.playerEvents(args),
      ),
  }),
  playerSentimentCharts: read({
    key: (args: SeasonScope & { playerIds: readonly string[] }) =>
      seasonKey('player-charts', args, args.playerIds.join()),
    rows: (args, user) =>
      select(
        'playerSentimentCharts',
        user,
        {},
        { where: (chart) => and(isInSeason(chart, args), inArray(chart.playerId, [...args.playerIds])) },
      ),
    fetch: (args, services) => fetchList(services, gameCalls.sentimentCharts(args)),
  }),
};
