// All data of the sandbox: the same at every start, with dates around that day.

import { advancePeriods, advanceSeason } from './advance';
import type { Activity, PickedTeam } from './picked-teams';
import { Random } from './random';
import { type AccountWorld, seedAccounts } from './seed/accounts';
import { type Entry, seedEntries } from './seed/entrants';
import { type ScoringEvent, seedEvents } from './seed/events';
import { type Game, seedGames } from './seed/games';
import { type Calendar, seedCalendar } from './seed/periods';
import { seedPickedTeams } from './seed/picked-teams';
import { type Player, type Position, positions, seedPlayers } from './seed/players';
import { type Season, seedSeason } from './seed/season';
import { seedTeams, type Team } from './seed/teams';
import { DRIVER_USER, type GameUser, initialTokens, seedUsers } from './seed/users';

interface Competition {
  slug: string;
  sport: string;
  name: string;
  short_name: string;
  hex_color: string;
  hidden: boolean;
  season_sport_database_mappings: { season: string; is_current: boolean; hidden: boolean }[];
}

export interface SeasonWorld extends Calendar {
  competition: string;
  season: Season;
  positions: readonly Position[];
  teams: Team[];
  players: Player[];
  /** Of the whole season, future ones included: each has the time from which it counts. */
  events: ScoringEvent[];
  games: Game[];
  /** Of users with an account. Those of generated users aren't stored. */
  entries: Entry[];
  /** Of users with an account, for each game period in which the team was changed. */
  pickedTeams: PickedTeam[];
  activities: Activity[];
  /** The ids of followed players, by the follower's account id. */
  starredPlayers: Map<string, Set<number>>;
}

export interface World {
  /** The time of the request that is being answered. */
  now: number;
  competitions: Competition[];
  seasons: Seasons;
  users: GameUser[];
  /** The game back end's sessions: account ids, by token. */
  tokens: Map<string, string>;
  /** When a token of either back end expires. One without an entry never does. */
  tokenEnds: Map<string, number>;
  /** The game back end's token, by the account service's token that opened its session. */
  gameTokens: Map<string, string>;
  accountService: AccountWorld;
  /** The favourite team's number by competition and account: "motorsport:u1". */
  favouriteTeams: Map<string, number>;
}

/** By competition and name, like "motorsport/2026". Each is created at its first request, since that takes a while. */
class Seasons {
  private readonly cache = new Map<string, SeasonWorld>();
  private readonly factories: ReadonlyMap<string, () => SeasonWorld>;
  constructor(factories: ReadonlyMap<string, () => SeasonWorld>) {
    this.factories = factories;
  }

  get(key: string): SeasonWorld | undefined {
    const season = this.cache.get(key) ?? this.factories.get(key)?.();
    if (season) this.cache.set(key, season);
    return season;
  }

  values = () => [...this.factories.keys()].map((key) => this.get(key) as SeasonWorld);
  created = () => this.cache.values();
}

const SEASON = '2026';
const LAST_SEASON = '2025';

const competition = (
  slug: string,
  sport: string,
  name: string,
  short_name: string,
  hex_color: string,
): Competition => ({
  slug,
  sport,
  name,
  short_name,
  hex_color,
  hidden: false,
  season_sport_database_mappings: [
    { season: LAST_SEASON, is_current: false, hidden: false },
    { season: SEASON, is_current: true, hidden: false },
  ],
});

export const seasonKey = (competitionSlug: string, season: string) => `${competitionSlug}/${season}`;

function seedSeasonWorld({ slug }: Competition, name: string, now: number): SeasonWorld {
  const calendar = seedCalendar(now, Number(SEASON) - Number(name));
  advancePeriods(calendar, now);
  const teams = seedTeams(slug);
  const games = seedGames(new Random(Number(name)), calendar, teams);
  const players = seedPlayers(slug, teams, calendar.periods, Number(name));
  const world: SeasonWorld = {
    ...calendar,
    competition: slug,
    season: seedSeason(name, calendar.periods),
    positions,
    teams,
    players,
    events: seedEvents(players, calendar.fixtures, Number(name)),
    games,
    entries: seedEntries(games),
    pickedTeams: [],
    activities: [],
    starredPlayers: new Map([[DRIVER_USER, new Set([3, 8])]]),
  };
  seedPickedTeams(world);
  return world;
}

/** The season as it is now. Its dates are around `start`, the time at which the sandbox started. */
function seasonAt(world: World, competition: Competition, name: string, start: number): SeasonWorld {
  const season = seedSeasonWorld(competition, name, start);
  advanceSeason(season, world.now);
  return season;
}

/** `now` is the time at which the sandbox starts. */
export function createWorld(now: number): World {
  const competitions = [
    competition('motorsport', 'motorsport', 'Aurora Grand Series', 'AGS', '#da141c'),
    competition('zud', 'motorsport', 'Two-Wheel Masters', 'TWM', '#1f6feb'),
  ];
  const world: World = {
    now,
    competitions,
    seasons: new Seasons(
      new Map(
        [SEASON, LAST_SEASON].flatMap((name) =>
          competitions.map((one) => [seasonKey(one.slug, name), () => seasonAt(world, one, name, now)]),
        ),
      ),
    ),
    users: seedUsers(new Random(11)),
    tokens: new Map(Object.entries(initialTokens)),
    tokenEnds: new Map(),
    gameTokens: new Map(),
    accountService: seedAccounts(now),
    favouriteTeams: new Map([[`motorsport:${DRIVER_USER}`, 2]]),
  };
  return world;
}
