// All that the sandbox keeps: an invented season that is the same after every reset, set around the day of the reset.

import { Random } from './random';
import { type Game, seedGames } from './seed/games';
import { type Period, seedPeriods } from './seed/periods';
import { firstTokens, type GameUser, seedUsers } from './seed/users';

export interface Competition {
  slug: string;
  sport: string;
  name: string;
  short_name: string;
  hex_color: string;
  hidden: boolean;
  season_sport_database_mappings: { season: string; is_current: boolean; hidden: boolean }[];
}

/** What lies under one competition and season. */
export interface SeasonWorld {
  periods: Period[];
  games: Game[];
}

export interface World {
  competitions: Competition[];
  seasons: Map<string, SeasonWorld>;
  users: GameUser[];
  /** Who is signed in at the game back end: the account's id by the session's token. */
  tokens: Map<string, string>;
}

export const SEASON = '2026';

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
    { season: '2025', is_current: false, hidden: false },
    { season: SEASON, is_current: true, hidden: false },
  ],
});

export const seasonKey = (competitionSlug: string, season: string) => `${competitionSlug}/${season}`;

/** The named states of the sandbox, each made from the time at which it begins. */
export const scenarios: Record<string, (now: number) => World> = {
  season(now) {
    const random = new Random(2026);
    const competitions = [
      competition('motorsport', 'motorsport', 'Aurora Grand Series', 'AGS', '#da141c'),
      competition('zud', 'zud', 'Two-Wheel Masters', 'TWM', '#1f6feb'),
    ];
    const seasons = new Map(
      competitions.map(({ slug }) => {
        const periods = seedPeriods(random, now);
        return [seasonKey(slug, SEASON), { periods, games: seedGames(random, periods) }];
      }),
    );
    return { competitions, seasons, users: seedUsers(new Random(11)), tokens: new Map(Object.entries(firstTokens)) };
  },
};
