// The words of each sport: one record per sport, which begins with the words that all sports share.
import type { Competition } from '../models/competition';
import type { BoosterKind } from '../shared/boosters';
import { type Sport, sportOf } from '../shared/sports';
import type { AppTextKey, Language } from './catalogues';

/** The key of a text in the catalogue, or a text of its own: in English, and in the languages where it differs. */
export type Word = AppTextKey | ({ en: string } & Partial<Record<Language, string>>);

interface Noun {
  one: Word;
  many: Word;
}

/** `short` is for badges and narrow columns. */
interface ShortNoun extends Noun {
  short: Word;
}

interface StreakWords {
  /** What the events of the streak are: goals, races. */
  event: Word;
  name: Word;
  short: Word;
  progress: Word;
  /** For a complete streak. */
  upcoming: Word;
}

/** Sessions, positions, streaks and reports have the server's codes as keys. For one without words here, `sport.ts` has a rule. */
interface SportWords {
  boosters: Record<BoosterKind, ShortNoun>;
  player: Noun;
  period: Noun;
  /** What a game period consists of. */
  fixture: Word;
  fixtures: Word;
  /** For a sport whose fixtures are sessions of one event, not matches of two teams: their names, by kind. */
  sessions?: Record<string, Word>;
  positions: Record<string, ShortNoun>;
  streaks: Record<string, StreakWords>;
  /** A streak without words here is called "Fast Lap", not "Fast Lap Streak" or "FA". */
  hasPlainStreaks?: boolean;
  reports: Record<string, Word>;
}

const wildcard: ShortNoun = { one: 'wildcard', many: 'wildcards', short: 'wildcardAbbreviation' };

const shared: SportWords = {
  boosters: {
    mega: { one: 'megaPlayer', many: 'megaPlayers', short: 'megaPlayerAbbreviation' },
    turbo: { one: 'turboPlayer', many: 'turboPlayers', short: 'turboPlayerAbbreviation' },
    wildcard,
  },
  player: { one: 'player', many: 'players' },
  period: { one: 'gameweek', many: 'gameweeks' },
  fixture: 'fixture',
  fixtures: 'fixtures',
  positions: {},
  streaks: {},
  reports: {
    average_team_points: 'averageTeamPoints',
    biggest_price_decreases_by_position: 'biggestPriceDecreases',
    biggest_price_increases_by_position: 'biggestPriceIncreases',
    biggest_team_value_decreases: 'biggestTeamValueDecreases',
    biggest_team_value_increases: 'biggestTeamValueIncreases',
    highest_average_points_by_country: 'averagePointsByCountry',
    highest_average_points_by_favourite_team: 'averagePointsByFavouriteTeam',
    highest_average_points_by_large_sized_league: 'averagePointsByLargeLeague',
    highest_average_points_by_medium_sized_league: 'averagePointsByMediumLeague',
    highest_percentage_ownership_by_position: 'highestOwnership',
    highest_scoring_players_by_position: 'highestScoring',
    highest_scoring_teams: 'highestScoringTeams',
    highest_team_points: 'highestTeamPoints',
    highest_team_points_without_mega_player_booster: 'highestTeamPoints',
    least_expensive_by_position: 'leastExpensive',
    most_expensive_by_position: 'mostExpensive',
    most_transferred_in_by_position: 'mostTransferredIn',
    most_transferred_out_by_position: 'mostTransferredOut',
    most_valuable_teams: 'mostValuableTeams',
    wildcards_played: 'wildcardsPlayed',
  },
};

const practice = (number: number): Word => ({
  en: `Practice ${number}`,
  de: `${number}. Training`,
  es: `Entrenamiento ${number}`,
  fr: `Essais ${number}`,
  it: `Prove ${number}`,
});

const driver: ShortNoun = { one: 'driver', many: 'drivers', short: 'driverAbbreviation' };
const rider: ShortNoun = { one: 'rider', many: 'riders', short: 'riderAbbreviation' };
const team: ShortNoun = { one: 'team', many: 'teams', short: 'teamAbbreviation' };

// The game has names of its own for streaks: Tirrel for races, Quendle for qualifying, Brakko for sprints.
const brakko: StreakWords = {
  event: 'sprint',
  name: 'brakko',
  short: 'sprintAbbreviation',
  progress: 'brakkoProgress',
  upcoming: 'upcomingBrakko',
};

const cars: SportWords = {
  ...shared,
  boosters: {
    mega: { one: 'megaDriver', many: 'megaDrivers', short: 'megaDriverAbbreviation' },
    turbo: { one: 'turboDriver', many: 'turboDrivers', short: 'turboDriverAbbreviation' },
    wildcard,
  },
  player: driver,
  period: { one: 'raceweek', many: 'raceweeks' },
  fixture: { en: 'Session', es: 'Sesión', it: 'Sessione' },
  fixtures: 'sessions',
  sessions: {
    overall: 'overall',
    practice_1: practice(1),
    practice_2: practice(2),
    practice_3: practice(3),
    qualifying: 'qualifying',
    race: 'race',
    sprint_qualifying: 'sprint',
  },
  positions: { driver, rider, constructor: team },
  streaks: {
    race: {
      event: 'race',
      name: 'tirrel',
      short: 'raceAbbreviation',
      progress: 'tirrelProgress',
      upcoming: 'upcomingTirrel',
    },
    sprint: brakko,
    sprint_qualifying: brakko,
    qualifying: {
      event: 'qualifying',
      name: 'quendle',
      short: 'qualifyingAbbreviation',
      progress: 'quendleProgress',
      upcoming: 'upcomingQuendle',
    },
  },
  reports: {
    ...shared.reports,
    top_brakkos_by_position: 'topBrakko',
    top_quendles_by_position: 'topQuendle',
    top_tirrels_by_position: 'topTirrel',
  },
};

const motorcycles: SportWords = {
  ...cars,
  boosters: {
    mega: { one: 'megaRider', many: 'megaRiders', short: 'megaRiderAbbreviation' },
    turbo: { one: 'turboRider', many: 'turboRiders', short: 'turboRiderAbbreviation' },
    wildcard,
  },
  player: rider,
  // The server calls the position of riders "driver", too.
  positions: { ...cars.positions, driver: rider },
};

const football: SportWords = {
  ...shared,
  boosters: {
    mega: { one: 'superCaptain', many: 'superCaptains', short: 'superCaptainAbbreviation' },
    turbo: { one: 'captain', many: 'captains', short: 'captainAbbreviationLetter' },
    wildcard,
  },
  fixture: 'match',
  fixtures: 'matches',
  streaks: {
    goal: {
      event: 'goal',
      name: 'goalStreak',
      short: 'goalAbbreviation',
      progress: 'goalStreakProgress',
      upcoming: 'goalStreakProgress',
    },
    clean_sheet: {
      event: 'cleanSheet',
      name: 'cleanSheetStreak',
      short: 'cleanSheetAbbreviation',
      progress: 'cleanSheetStreakProgress',
      upcoming: 'cleanSheetStreakProgress',
    },
  },
  hasPlainStreaks: true,
};

const basketball: SportWords = {
  ...shared,
  boosters: {
    mega: { one: 'mostValuablePlayer', many: 'mostValuablePlayers', short: 'mvp' },
    turbo: { one: 'starPlayer', many: 'starPlayers', short: 'starPlayerAbbreviation' },
    wildcard,
  },
};

const sports: Record<Sport, SportWords> = { motorsport: cars, football, basketball };

export type CompetitionOfSport = Pick<Competition, 'uuid' | 'sportUuid'>;

/** The words for a competition; without one, or for a sport without a record, those that all sports share. */
export function sportWords(competition: CompetitionOfSport | undefined): SportWords {
  const sport = sportOf(competition);
  const words = sport ? sports[sport] : shared;
  return words === cars && competition?.uuid === 'zud' ? motorcycles : words;
}
