// Every entity of the cache, in the order in which their tables are made.
import { createSelect, type Entities } from '../database/select';
import { accounts } from './account';
import { activities, activityRelations } from './activity';
import { addresses } from './address';
import { applications } from './application';
import { boosters } from './booster';
import { cacheEntries } from './cache-entry';
import { circuits } from './circuit';
import { competitions } from './competition';
import { countries } from './country';
import { devices } from './device';
import { documents } from './document';
import { eventRelations, eventRosterSlots, events } from './event';
import { favouritePlayers, favouriteTeamRelations, favouriteTeams } from './favourite';
import { fixtureRelations, fixtures } from './fixture';
import { gameRelations, games } from './game';
import { gameEntries, gameEntryRelations } from './game-entry';
import { gamePeriodRelations, gamePeriods } from './game-period';
import { gamePeriodStats } from './game-period-stat';
import { gamePeriodSummaries, gamePeriodSummaryRelations } from './game-period-summary';
import {
  gamePeriodSummaryStatBoosters,
  gamePeriodSummaryStatCountries,
  gamePeriodSummaryStatLeagues,
  gamePeriodSummaryStatLineups,
  gamePeriodSummaryStatPickedPlayers,
  gamePeriodSummaryStatPlayers,
  gamePeriodSummaryStatScores,
  gamePeriodSummaryStatTeams,
  summaryStatRelations,
} from './game-period-summary-stat';
import { images } from './image';
import { leaderboards } from './leaderboard';
import { leaderboardRankingRelations, leaderboardRankings } from './leaderboard-ranking';
import { liveScores } from './live-score';
import { notificationActivations, notificationPermissions, notificationSubscriptions } from './notification';
import { pickedPlayers } from './picked-player';
import { pickedPlayerRelations } from './picked-player-relations';
import { pitchPositions } from './pitch-position';
import { playerRelations, players } from './player';
import { constructorPlayerProfiles, driverPlayerProfiles } from './player-profile';
import { playerSentimentCharts } from './player-sentiment-chart';
import { rosterRelations, rosters } from './roster';
import { rosterSlots } from './roster-slot';
import { rosterSummaries } from './roster-summary';
import { seasonRelations, seasons } from './season';
import { sessions } from './session';
import { settings } from './setting';
import { standingRelations, standings } from './standing';
import { teams } from './team';
import { users } from './user';
import { withdrawals } from './withdrawal';

/**
 * The order of the properties matters: it becomes the order of `tables`, so put a new entity where
 * its table should be made. Entities with links to others name their relations beside the table;
 * for `activities` these are the game period and the two players of a substitution. The summary
 * statistics share one object of relations, from which each must pick its own key. `satisfies`
 * checks the shape but keeps the exact keys and table types, which an annotation with `Entities`
 * would widen.
 */
export const entities = {
  addresses: { table: addresses },
  accounts: { table: accounts },
  activities: { table: activities, relations: activityRelations },
  applications: { table: applications },
  boosters: { table: boosters },
  cacheEntries: { table: cacheEntries },
  circuits: { table: circuits },
  competitions: { table: competitions },
  countries: { table: countries },
  devices: { table: devices },
  documents: { table: documents },
  events: { table: events, relations: eventRelations },
  eventRosterSlots: { table: eventRosterSlots },
  favouritePlayers: { table: favouritePlayers },
  favouriteTeams: { table: favouriteTeams, relations: favouriteTeamRelations },
  fixtures: { table: fixtures, relations: fixtureRelations },
  gameEntries: { table: gameEntries, relations: gameEntryRelations },
  gamePeriods: { table: gamePeriods, relations: gamePeriodRelations },
  gamePeriodStats: { table: gamePeriodStats },
  gamePeriodSummaries: { table: gamePeriodSummaries, relations: gamePeriodSummaryRelations },
  gamePeriodSummaryStatCountries: { table: gamePeriodSummaryStatCountries },
  gamePeriodSummaryStatBoosters: { table: gamePeriodSummaryStatBoosters, relations: summaryStatRelations.boosters },
  gamePeriodSummaryStatLeagues: { table: gamePeriodSummaryStatLeagues },
  gamePeriodSummaryStatLineups: { table: gamePeriodSummaryStatLineups, relations: summaryStatRelations.lineups },
  gamePeriodSummaryStatPickedPlayers: {
    table: gamePeriodSummaryStatPickedPlayers,
    relations: summaryStatRelations.pickedPlayers,
  },
  gamePeriodSummaryStatPlayers: { table: gamePeriodSummaryStatPlayers, relations: summaryStatRelations.players },
  gamePeriodSummaryStatScores: { table: gamePeriodSummaryStatScores },
  gamePeriodSummaryStatTeams: { table: gamePeriodSummaryStatTeams, relations: summaryStatRelations.teams },
  games: { table: games, relations: gameRelations },
  images: { table: images },
  leaderboards: { table: leaderboards },
  leaderboardRankings: { table: leaderboardRankings, relations: leaderboardRankingRelations },
  liveScores: { table: liveScores },
  notificationActivations: { table: notificationActivations },
  notificationPermissions: { table: notificationPermissions },
  notificationSubscriptions: { table: notificationSubscriptions },
  pickedPlayers: { table: pickedPlayers, relations: pickedPlayerRelations },
  pitchPositions: { table: pitchPositions },
  players: { table: players, relations: playerRelations },
  playerSentimentCharts: { table: playerSentimentCharts },
  constructorPlayerProfiles: { table: constructorPlayerProfiles },
  driverPlayerProfiles: { table: driverPlayerProfiles },
  rosters: { table: rosters, relations: rosterRelations },
  rosterSlots: { table: rosterSlots },
  rosterSummaries: { table: rosterSummaries },
  seasons: { table: seasons, relations: seasonRelations },
  sessions: { table: sessions },
  settings: { table: settings },
  standings: { table: standings, relations: standingRelations },
  teams: { table: teams },
  users: { table: users },
  withdrawals: { table: withdrawals },
} satisfies Entities;

/**
 * `Object.values` returns properties with such names in the order in which they were written, so
 * this list starts with `addresses` and ends with `withdrawals`. Since it is derived from
 * `entities`, a table that is defined in a model but not entered above is absent here too. The
 * relations are dropped, as this list is about the tables alone.
 */
export const tables = Object.values(entities).map((entity) => entity.table);

/**
 * Made once, when this module first loads, and shared by whoever imports it. Unlike `tables`, it
 * gets the relations as well. The models have to be loaded by then, because their tables and
 * relations are read at once, not on first use. A model that imports from this module would
 * therefore close a circle and could fail at startup, with one of the constants read before it is
 * set.
 */
export const select = createSelect(entities);
