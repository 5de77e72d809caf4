// What a tap on "Enter" does, wherever the game is shown: `openGameEntry(game)`.
import type { Roster } from '../../data/reads';
import { gamePage, goTo } from '../../foundation/navigation/destinations';
import { rememberPage, whileHere } from '../../foundation/navigation/navigation';
import { competitionScope } from '../../foundation/season/scope';
import { readOnce, refetchWithin } from '../../foundation/store/use-store';
import { appText, currentLanguage, loadLaterTexts } from '../../l10n';
import type { Season } from '../../models/season';
import { logEvent } from '../../platform/analytics';
import { now } from '../../shared/clock';
import { isNotFound } from '../../shared/errors';
import { rosterTypeOf } from '../../shared/games';
import { allowsUserCountry } from '../../shared/user-country';
import { showInfoDialog } from '../../ui/kit/confirm-dialog';
import { canMakeRoster, contestPeriod, entryBlocker, entryPeriodId, type GameToEnter } from './entry-rules';
import {
  handleFinalFailure,
  type Outcome,
  saveEntries,
  showEntriesFailure,
  showGameIsGone,
  showGameMessage,
} from './save-entries';

/** `maxLeagueEntries` is 0 in a season without a limit. */
async function isSeasonEntryLimitReached({ competitionUuid, uuid, maxLeagueEntries }: Season) {
  if (maxLeagueEntries < 1) return false;
  const scope = { competitionUuid, seasonUuid: uuid };
  return (await readOnce('enteredGames', scope, 'localDataOnly')).rows.length >= maxLeagueEntries;
}

/** Whether the season lets the user enter one more game. If not, a dialog says so. */
export async function checkSeasonEntryLimit(season: Season): Promise<boolean> {
  if (!(await isSeasonEntryLimitReached(season))) return true;
  const t = appText(currentLanguage());
  const message = t('tooManyEntries', { max: season.maxLeagueEntries });
  await showInfoDialog({ title: t('cantEnterGame'), message });
  return false;
}

/** Users who are in the game already may always change their teams. */
const checkGameEntryLimit = async (game: GameToEnter, season: Season) =>
  game.userEntriesCount > 0 || checkSeasonEntryLimit(season);

/** The user's teams that can enter the game. */
async function teamsFor(game: GameToEnter, season: Season) {
  const { competitionUuid, seasonUuid } = game;
  const gamePeriodId = entryPeriodId(game, season);
  return (await readOnce('rosters', { competitionUuid, seasonUuid, type: rosterTypeOf(game), gamePeriodId })).rows;
}

/** The user's only team, which enters a league without a choice. Users with more teams don't wait for a request. */
async function onlyTeamFor(game: GameToEnter, season: Season) {
  const { type, userEntriesCount, competitionUuid, seasonUuid } = game;
  if (type !== 'league' || userEntriesCount) return undefined;
  const scope = { competitionUuid, seasonUuid };
  const [user] = (await readOnce('gameUser', scope, 'localDataOnly')).rows;
  if (user?.teamsCount !== 1) return undefined;
  const teams = await teamsFor(game, season);
  return teams.length === 1 ? teams[0] : undefined;
}

async function isForOtherCountries({ countries, competitionUuid, seasonUuid }: GameToEnter) {
  if (!countries.length) return false;
  const [user] = (await readOnce('gameUser', { competitionUuid, seasonUuid })).rows;
  return user && !allowsUserCountry(countries, user.countryId);
}

/** Whether the user can enter the game. If not, the game's page shows why. */
async function canEnter(game: GameToEnter, season: Season) {
  // Matters only once no new team can be made. Until then, the user's teams aren't fetched.
  const hasNoTeam = !canMakeRoster(game, season) && !(await teamsFor(game, season)).length;
  return !entryBlocker(game, season, { hasNoTeam, isForOtherCountries: await isForOtherCountries(game) });
}

/** Loaded on demand: users with one team rarely need it. */
const loadSheet = async () => (await import('./enter-game-sheet')).openEnterGameModal;

/** The league of a country or a favourite team can't be entered: users change the country or the team instead. */
async function changeLeague(game: GameToEnter) {
  const league = await whileHere(import('./change-league'));
  await (game.countryId ? league?.changeCountryLeague() : league?.changeTeamLeague(game));
}

async function enterTeam(game: GameToEnter, team: Roster): Promise<Outcome | undefined> {
  const outcome = await saveEntries(game, { enter: [team], leave: [] });
  if (handleFinalFailure(outcome.failure)) return undefined;
  if (outcome.failure) {
    const openSheet = await loadSheet();
    const sheetOutcome = openSheet(game, team);
    showEntriesFailure(outcome, [team]); // on top of the sheet, in which the user can retry
    return sheetOutcome;
  }
  logEvent('joined_to_game');
  return outcome;
}

/** Whether a contest may have closed since it was loaded. A league takes teams after its start, too. */
const hasBegunSince = ({ type, status, startGamePeriod }: GameToEnter) =>
  type === 'contest' && status === 'upcoming' && (startGamePeriod?.startsAt?.getTime() ?? Infinity) <= now();

/** Undefined if the game no longer exists, after a dialog has said so. */
async function findGame({ id }: { id: string }): Promise<{ game: GameToEnter; season: Season } | undefined> {
  await loadLaterTexts();
  const { scope, season } = competitionScope.getState();
  if (!scope || !season) throw new Error('No season is known yet');
  const args = { ...scope, uid: id };
  const { rows, error } = await readOnce('game', args);
  const [cachedGame] = rows;
  const refetched = cachedGame && hasBegunSince(cachedGame) ? await refetchWithin('game', args) : undefined;
  const game = refetched?.rows[0] ?? cachedGame;
  if (game) return { game, season };
  if (error && !isNotFound(error)) throw error;
  await showGameIsGone();
  return undefined;
}

/** Once a team has entered, leads to the game's page, unless `stayOnPage` is set. */
export async function openGameEntry(listedGame: { id: string }, { stayOnPage = false } = {}): Promise<void> {
  const isStillHere = rememberPage();
  const gameAndSeason = await findGame(listedGame);
  if (!gameAndSeason || !isStillHere()) return;
  const { game, season } = gameAndSeason;
  if (game.countryId || game.teamId) return changeLeague(game);
  if (!(await canEnter(game, season))) {
    const isEntered = game.userEntriesCount > 0;
    if (isStillHere()) await goTo(gamePage('view', { ...game, isEntered }));
    return;
  }
  if (!(await checkGameEntryLimit(game, season))) return;
  const team = await onlyTeamFor(game, season);
  const enter = team ? () => enterTeam(game, team) : await loadSheet();
  if (!isStillHere()) return;
  const outcome = await enter(game);
  if (!outcome) return;
  showGameMessage(game, outcome);
  if (outcome.entered.length && !stayOnPage && isStillHere())
    await goTo(gamePage('view', { ...game, isEntered: true }));
}

/** Lets the user pick a new team for a free slot, which then enters the game. */
export async function promptEntriesAndJoin(listedGame: { id: string }, slot: number): Promise<void> {
  const isStillHere = rememberPage();
  const gameAndSeason = await findGame(listedGame);
  if (!gameAndSeason || !isStillHere()) return;
  const { game, season } = gameAndSeason;
  if (!(await canEnter(game, season)) || !(await checkGameEntryLimit(game, season))) return;
  const { showCreateRosterSheet } = await import('../picker');
  if (!isStillHere()) return;
  const team = await showCreateRosterSheet({ type: rosterTypeOf(game), slot, period: contestPeriod(game) });
  const outcome = team && (await enterTeam(game, team));
  if (outcome) showGameMessage(game, outcome);
}
