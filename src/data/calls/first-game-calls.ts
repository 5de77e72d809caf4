// The requests of the game back end that a visit begins with; `game-calls.ts` has them all.
import { eq } from 'drizzle-orm';
import { competitionsOf, readCompetition } from '../../models/competition';
import { readGame } from '../../models/game';
import { gameEntries, readGameEntry } from '../../models/game-entry';
import { itemsIn, objectOf } from '../../models/json';
import { readSeason } from '../../models/season';
import { readSetting, settingsOf } from '../../models/setting';
import { readUser } from '../../models/user';
import { ACCOUNT_TOKEN_HEADER } from '../headers';
import type { RequestHeaders, SeasonScope } from '../remote';
import { type GameCall, type SeasonArgs, sameForAllUsers, seasonCall } from './game-call';

/** The user's entries of one type, all of them. */
const entriesOf = (type: 'league' | 'contest') => ({
  replyKey: 'league_entrants',
  reader: readGameEntry,
  options: { type },
  replace: { table: gameEntries, where: eq(gameEntries.type, type) },
});

const user = { replyKey: 'user', isOne: true, reader: readUser };

export const firstGameCalls = {
  /** `settings` has what the app can show of each competition, which the back end doesn't know. */
  competitions: (settings: readonly unknown[] = []): GameCall => ({
    path: ['sports'],
    ...sameForAllUsers,
    allowsAnonymous: true,
    items: competitionsOf,
    reader: readCompetition,
    options: { competitions: settings },
  }),
  /** The path ends with the season and a slash. */
  season: seasonCall([''], {
    ...sameForAllUsers,
    allowsAnonymous: true,
    replyKey: 'partner_game',
    isOne: true,
    reader: readSeason,
  }),

  lobbyGames: ({ status, ...season }: SeasonArgs & { status: string }) =>
    seasonCall(['games', 'lobby', status], { items: gamesOfSections, reader: readGame })(season),
  games: seasonCall('games', { items: gamesOfSections, reader: readGame }),
  gameEntries: seasonCall('league_entrants', entriesOf('league')),
  contestEntries: seasonCall('league_entrants/contest_entries', entriesOf('contest')),

  /** Has the favourite competitions. */
  currentUser: (): GameCall => ({ path: ['users'], query: { current: true }, ...user }),
  /** Has the user's teams. */
  userInSeason: (season: SeasonScope) => seasonCall('users', user)({ ...season, query: { current: true } }),
  settings: seasonCall('user_settings', { items: settingsOf, reader: readSetting }),
  /** Replaces all settings, which are the same in every season. */
  saveSettings: ({ settings, ...season }: SeasonScope & { settings: object }): GameCall => ({
    ...seasonCall('user_settings', { verb: 'put', outlivesPage: true })(season),
    body: { user: { settings } },
  }),

  // The session
  /** Opens the game's session with a token of the account service. */
  openSession: ({ accountToken, body }: { accountToken: string; body: object }): GameCall => ({
    verb: 'post',
    path: ['sessions'],
    body,
    headers: { [ACCOUNT_TOKEN_HEADER]: accountToken },
    opensSession: true,
  }),
  endSession: (headers: RequestHeaders): GameCall => ({
    verb: 'delete',
    path: ['sessions', 'current'],
    headers,
    outlivesPage: true,
  }),
};

/** A lobby's reply may hold its games by section, and a game in more than one of them. */
function gamesOfSections(reply: unknown): readonly unknown[] {
  if (Array.isArray(reply)) return reply;
  const { leagues, leagues_lobby, contests_lobby, ...sections } = objectOf(reply);
  if (leagues) return itemsIn(leagues);
  const grouped = leagues_lobby || contests_lobby ? [leagues_lobby, contests_lobby] : [sections];
  return grouped.flatMap((group) =>
    Object.values(objectOf(group)).flatMap((section) => itemsIn(objectOf(section).leagues)),
  );
}
