// Every request to the game back end.
import { and, eq } from 'drizzle-orm';
import { boosters } from '../../models/booster';
import { eventRosterSlots, events } from '../../models/event';
import { favouritePlayers, favouriteTeams, readFavouritePlayer, readFavouriteTeam } from '../../models/favourite';
import { fixtures, readFixture } from '../../models/fixture';
import { readGame, readSavedGame } from '../../models/game';
import { readGameEntry } from '../../models/game-entry';
import { gamePeriods, readGamePeriod } from '../../models/game-period';
import { readGamePeriodStat } from '../../models/game-period-stat';
import { readImage } from '../../models/image';
import { ifSent, isPresent, itemsIn, objectOf } from '../../models/json';
import type { LeaderboardOptions } from '../../models/leaderboard';
import type { LeaderboardRanking } from '../../models/leaderboard-ranking';
import { type LiveOptions, liveStatsOf, readLiveScores } from '../../models/live-stats';
import { notificationSubscriptions, readSubscription } from '../../models/notification';
import { readPlayerSentimentChart } from '../../models/player-sentiment-chart';
import { readActivity } from '../../models/read-activity';
import { readBooster } from '../../models/read-booster';
import { readCircuit } from '../../models/read-circuit';
import { eventsByFixture, eventsByRaceWeek, eventsIn, readEvent, readPastEvent } from '../../models/read-event';
import { readGamePeriodSummary } from '../../models/read-game-period-summary';
import { leaderboardsOf, readEntrantSummary, readLeaderboard, readRanking } from '../../models/read-leaderboard';
import { readPlayer } from '../../models/read-player';
import { readRoster, rostersOf } from '../../models/read-roster';
import { readStanding, standingsOf } from '../../models/read-standing';
import type { Reader } from '../../models/reader';
import { readRosterSummary, rosterSummaries, summariesOfSlots } from '../../models/roster-summary';
import { standings } from '../../models/standing';
import { readTeam } from '../../models/team';
import { readUser } from '../../models/user';
import { OVERALL } from '../../shared/rosters';
import type { SeasonScope } from '../remote';
import { firstGameCalls } from './first-game-calls';
import {
  type GameCall,
  itemsOf,
  type PeriodArgs,
  periodCall,
  removeCall,
  type Save,
  type SeasonArgs,
  sameForAllUsers,
  saveCall,
  seasonCall,
  storeAsSent,
} from './game-call';

/**
 * Shared by the requests that read one game. Because `items` is set, itemsOf leaves the search to
 * gameOfReply and needs no reply key. An empty list of games gives no item at all, rather than an
 * invalid one.
 */
const game = { items: gameOfReply, isOne: true, reader: readGame };
/**
 * Also works inside saveCall, which sets the reply key "league": itemsOf tries `items` first, so
 * gameOfReply finds the game here too.
 */
const savedGame = { ...game, reader: readSavedGame };
/**
 * Has no reader, so a request that uses it alone keeps nothing of its reply. slotRosters adds its
 * own reader.
 */
const roster = { replyKey: 'picked_team', isOne: true };
/**
 * For lists that mix no types: each request adds the type of its rows as an option.
 */
const rosters = { items: rostersOf, reader: readRoster };

/**
 * itemsOf takes the list under "events", else the one under "data", or the reply itself if it is
 * an array. Only then does eventsIn take the events out of it.
 */
const eventList = {
  items: (reply: unknown) => ifSent(itemsOf({ replyKey: 'events' }, reply), eventsIn),
  reader: readEvent,
};

/**
 * Reading and saving share this, so both store the same kind of row. An empty object in the reply
 * counts as no favourite team.
 */
const favouriteTeam = { replyKey: 'favourite_team', isOne: true, reader: readFavouriteTeam };

/**
 * For queries only: the whole season is requested by naming no period. The readers still get
 * OVERALL in their options, so they can tell which period was meant.
 */
const unlessOverall = (gamePeriodId: string) => (gamePeriodId === OVERALL ? undefined : gamePeriodId);

/** The team in a game that a request is about. */
export type Entrant = Pick<LeaderboardRanking, 'gameId' | 'userId' | 'userExternalId' | 'slot'>;

/**
 * The two ids of the user are joined by a hyphen: 12 and 34 become "12-34". Both must be present,
 * since a missing one would end up in the text as "undefined".
 */
const entrantQuery = ({ gameId, userId, userExternalId, slot }: Entrant) => ({
  league_id: gameId,
  slot,
  user_global_id: `${userId}-${userExternalId}`,
});

/**
 * Each entry only describes a request; nothing is sent until the result is passed on, for example
 * to fetchShared. `satisfies` checks that every entry returns a GameCall, yet keeps the argument
 * types of each one for its callers. An entry here would win over one with the same name in
 * firstGameCalls, which is spread first.
 */
export const gameCalls = {
  ...firstGameCalls,

  // Competitions, seasons and their calendar
  /** The days of a longer period. Long periods come with their season. */
  gamePeriods: ({ parentId, ...season }: SeasonScope & { parentId: string }) =>
    seasonCall('game_periods', {
      ...sameForAllUsers,
      replyKey: 'game_periods',
      reader: readGamePeriod,
      replace: { table: gamePeriods, where: eq(gamePeriods.parentId, parentId) },
    })({ ...season, query: { parent_game_period_id: parentId } }),
  // The path is a list so that an id with a slash stays one part. The reader gets the id as an
  // option, to link the circuit to its period.
  circuit: ({ gamePeriodId: id, ...season }: SeasonArgs & PeriodArgs) =>
    seasonCall(['game_periods', id, 'circuit'], { isOne: true, reader: readCircuit, options: { gamePeriodId: id } })(
      season,
    ),
  // The condition limits the deletion to the requested period. Without it, fetching one period
  // would remove the fixtures of all others in the season. It depends on the arguments, so the
  // call is built anew each time.
  fixtures: (args: SeasonScope & PeriodArgs) =>
    periodCall('matches', {
      ...sameForAllUsers,
      reader: readFixture,
      replace: { table: fixtures, where: eq(fixtures.gamePeriodId, args.gamePeriodId) },
    })(args),
  // `isOverall` isn't sent: it only tells the reader how the scores were requested.
  liveScores: ({ gamePeriodId, isOverall, ...season }: SeasonScope & LiveOptions) =>
    seasonCall('live', {
      items: liveStatsOf,
      isOne: true,
      reader: readLiveScores,
      options: { gamePeriodId, isOverall },
    })({
      ...season,
      query: { game_period_id: gamePeriodId },
    }),
  standings: seasonCall('standings', {
    ...sameForAllUsers,
    items: standingsOf,
    reader: readStanding,
    replace: { table: standings },
  }),
  teams: seasonCall('teams', { ...sameForAllUsers, reader: readTeam }),

  // Players, their events and statistics. Players, teams and pictures that are no longer listed are kept: old teams and games refer to them.
  players: periodCall('players', { ...sameForAllUsers, reader: readPlayer }),
  /** Players for the empty places of a team, within its budget. */
  autopick: seasonCall('players', { reader: readPlayer }),
  events: seasonCall('events', eventList),
  // The query has only the slot; the type is for the reader and the condition. What gets replaced
  // is the links between events and slots, not the events, which other slots may share. For slot
  // 2, links of slot 1, or of slot 2 with another type, stay.
  slotEvents: ({ slot, type, ...season }: SeasonScope & { slot: number; type: string }) =>
    seasonCall('events/for_slot', {
      ...eventList,
      options: { slot, type },
      replace: {
        table: eventRosterSlots,
        where: and(eq(eventRosterSlots.slot, slot), eq(eventRosterSlots.type, type)),
      },
    })({
      ...season,
      query: { slot },
    }),
  // The condition names the player, because the reply has only this player's events: those of
  // other players must survive the fetch.
  playerEvents: ({ playerId, ...season }: SeasonScope & { playerId: string }) =>
    seasonCall(['players', playerId, 'game_periods_scores'], {
      items: eventsByFixture,
      reader: readEvent,
      replace: { table: events, where: eq(events.playerId, playerId) },
    })(season),
  /** The path has the current season, the query the earlier one. */
  pastPlayerEvents: ({ playerId, season, ...current }: SeasonScope & { playerId: string; season: string }) =>
    seasonCall(['players', playerId, 'historical_events'], {
      items: eventsByRaceWeek,
      reader: readPastEvent,
      options: { season },
      replace: { table: events, where: eq(events.playerId, playerId), seasonUuid: season },
    })({
      ...current,
      query: { season_name: season, player: playerId },
    }),
  // Replaces nothing, since the reply covers just the requested players and charts of others may
  // still be in use.
  sentimentCharts: ({ playerIds, ...season }: SeasonScope & { playerIds: readonly string[] }) =>
    seasonCall('sentiment_charts', { reader: readPlayerSentimentChart })({
      ...season,
      query: { player_ids: playerIds },
    }),
  gamePeriodStats: periodCall('gameweek_stats', {
    replyKey: 'gameweek_stats',
    isOne: true,
    reader: readGamePeriodStat,
  }),
  // For OVERALL, the query has no period but the reader still gets OVERALL. The category is only
  // sent, not passed to the reader.
  gamePeriodSummaries: ({ gamePeriodId, category, ...season }: SeasonScope & PeriodArgs & { category: string }) =>
    seasonCall('gameweek_summaries', {
      replyKey: 'gameweek_summary',
      isOne: true,
      reader: readGamePeriodSummary,
      options: { gamePeriodId },
    })({ ...season, query: { report_category: category, game_period_id: unlessOverall(gamePeriodId) } }),

  // Leagues and contests
  game: ({ id, ...scope }: SeasonScope & { id: string }): GameCall => ({ scope, path: ['leagues', id], ...game }),
  saveGame: saveCall('leagues', 'league', savedGame),
  // The form data has to be the body itself, whereas saveCall would nest it under "league". The
  // game must exist already, so this takes an id and always uses "put".
  uploadGameImage: ({ id, body, ...scope }: Save & { id: string; body: FormData }): GameCall => ({
    scope,
    verb: 'put',
    path: ['leagues', id],
    body,
    ...savedGame,
  }),
  deleteGame: removeCall('leagues'),
  gameImages: seasonCall('league_image_sets', { reader: readImage }),
  // The body is sent as it is, not nested under a key as in saveCall; "league_entrant" only finds
  // the entry in the reply.
  enterGame: ({ body, ...scope }: SeasonScope & { body: object }): GameCall => ({
    scope,
    verb: 'post',
    path: ['league_entrants'],
    body,
    replyKey: 'league_entrant',
    isOne: true,
    reader: readGameEntry,
  }),
  leaveGame: removeCall('league_entrants'),
  // An empty search is left undefined in the query, while the reader's options keep it as given.
  // So with OVERALL and an empty search, only `league_id` has a value in the query.
  leaderboard: ({ gameId, gamePeriodId, search, ...season }: SeasonScope & LeaderboardOptions) =>
    seasonCall('leaderboards/leagues', {
      items: leaderboardsOf,
      isOne: true,
      reader: readLeaderboard,
      options: { gameId, gamePeriodId, search },
    })({
      ...season,
      query: { game_period_id: unlessOverall(gamePeriodId), search: search || undefined, league_id: gameId },
    }),
  /** An entrant's rankings in each game period of a game. */
  leaderboardHistory: ({ entrant, ...season }: SeasonScope & { entrant: Entrant }) =>
    seasonCall('leaderboards/league/history', {
      replyKey: `slot_${entrant.slot}`,
      reader: readRanking,
      options: { gameId: entrant.gameId },
    })({ ...season, query: entrantQuery(entrant) }),
  // The query takes just the four identifying fields. The whole entrant goes to the reader,
  // including whatever ranking values the caller already has.
  entrantSummary: ({ entrant, ...season }: SeasonScope & { entrant: Entrant & Partial<LeaderboardRanking> }) =>
    seasonCall('league_entrants/summary', {
      replyKey: 'league_entrant',
      isOne: true,
      reader: readEntrantSummary,
      options: { gameId: entrant.gameId, entrant },
    })({ ...season, query: entrantQuery(entrant) }),

  // A user's teams
  rosters: seasonCall('picked_teams', { ...rosters, options: { type: 'team' } }),
  lineups: seasonCall('picked_teams/lineups', { ...rosters, options: { type: 'lineup' } }),
  /** The reply doesn't say whether it has a team or a lineup, and may lack the user and slot, which the query has. */
  slotRosters: ({ type, ...season }: SeasonArgs & { type: string }) => {
    // The query comes first, so the reply's own values win: a query with slot 2 and a team without
    // a slot give slot 2, but a team with slot 3 keeps 3. A null in the reply wins as well; only
    // absent fields are filled in.
    const reader: Reader = (team, context) => readRoster({ ...season.query, ...team }, context);
    return seasonCall('picked_teams/for_slot', { ...roster, reader, options: { type } })(season);
  },
  rosterSummaries: seasonCall('picked_teams/summary', {
    items: summariesOfSlots,
    reader: readRosterSummary,
    replace: { table: rosterSummaries },
  }),
  saveRoster: saveCall('picked_teams', 'picked_team', roster),
  // The body has the bare name, not a record under "picked_team", and the path goes on after the
  // id, so saveCall doesn't fit.
  renameRoster: ({ id, name, ...scope }: SeasonScope & { id: string; name: string }): GameCall => ({
    scope,
    verb: 'put',
    path: ['picked_teams', id, 'rename'],
    body: { name },
    ...storeAsSent({ name }),
  }),
  boosters: seasonCall('boosters', { replyKey: 'boosters', reader: readBooster, replace: { table: boosters } }),
  /** The reply lacks the user, whom the query has. */
  activities: ({ query, ...season }: SeasonArgs): GameCall =>
    seasonCall('activities', { reader: readActivity, options: query })({ ...season, query }),

  // Users and what they like
  saveUser: saveCall('users', 'user', { reader: readUser }),
  favouriteTeam: seasonCall('favourite_teams/current', { ...favouriteTeam, replace: { table: favouriteTeams } }),
  /** Without an id, creates the first one. Later changes have the id "current". */
  saveFavouriteTeam: saveCall('favourite_teams', 'favourite_team', favouriteTeam),
  /** The user agrees to messages from the favourite team. */
  optInToTeam: ({ id, slug, ...scope }: SeasonScope & { id: string; slug: string }): GameCall => ({
    scope,
    verb: 'post',
    path: ['teams', id, 'user_team_marketing_consents'],
    body: { id, slug },
  }),
  followedPlayers: seasonCall('starred_players', { reader: readFavouritePlayer, replace: { table: favouritePlayers } }),
  followPlayer: ({ playerId, ...season }: SeasonScope & { playerId: string }): GameCall => {
    // The same object is sent and then read as if it were the reply's item, so the row is stored
    // even if the reply is empty. Nothing is replaced: the other followed players stay.
    const body = { player_id: playerId };
    const reader = readFavouritePlayer;
    return seasonCall('starred_players', { verb: 'post', body, ...storeAsSent(body), reader })(season);
  },
  unfollowPlayer: removeCall('starred_players'),
  // Belongs to no season, so it has no scope. Without a reader, a caller that shows the favourites
  // must get the new state in another way.
  addFavouriteCompetition: (slug: string): GameCall => ({
    verb: 'post',
    path: ['favourite_competitions'],
    query: { competition_slug: slug },
  }),
  // Here the slug is part of the path, while adding sends it in the query.
  removeFavouriteCompetition: (slug: string): GameCall => ({
    verb: 'delete',
    path: ['favourite_competitions', slug],
  }),
  notificationSubscriptions: seasonCall('notifications/notification_subscriptions', {
    reader: readSubscription,
    replace: { table: notificationSubscriptions },
  }),
  saveNotificationSubscription: saveCall('notifications/notification_subscriptions', 'notification_subscription', {
    reader: readSubscription,
    outlivesPage: true,
  }),
} satisfies Record<string, (values: never) => GameCall>;

/** A reply has a single game, or a list with it, which is empty if there is none. */
function gameOfReply(reply: unknown) {
  // The defaults build on each other from left to right, so their order matters. A list in
  // "leagues" is used directly; otherwise "league", then "data", then the reply itself becomes a
  // list of one. For example, { data: g } sets league to g and leagues to [g]. Defaults apply only
  // to undefined: { data: null } gives [null], which the filter below empties.
  const { data = reply, league = data, leagues = [league] } = objectOf(reply);
  return itemsIn(leagues).filter(isPresent).slice(0, 1);
}
