// What a tap on "Enter" does, wherever the game is shown: `openGameEntry(game)`.
import type { Roster } from '../../data/reads';
import { gamePage, goTo } from '../../foundation/destinations';
import { notePlace, whileHere } from '../../foundation/navigation';
import { competitionScope } from '../../foundation/scope';
import { readAgainWithin, readOnce } from '../../foundation/use-store';
import { appText, currentLanguage, loadLaterTexts } from '../../l10n';
import type { Season } from '../../models/season';
import { logEvent } from '../../platform/analytics';
import { now } from '../../shared/clock';
import { isNotFound } from '../../shared/errors';
import { rosterTypeOf } from '../../shared/games';
import { allowsUserCountry } from '../../shared/user-country';
import { showInfoDialog } from '../../ui/kit/confirm-dialog';
import {
  canMakeRoster,
  contestPeriod,
  type EnteredGame,
  entryBlocker,
  entryPeriodId,
  handleFinalFailure,
  type Outcome,
  saveEntries,
  showEntriesFailure,
  showGameIsGone,
  showGameMessage,
} from './save-entries';

/** A season without a limit says 0. */
async function isSeasonEntryLimitReached({ competitionUuid, uuid, maxLeagueEntries }: Season) {
  if (maxLeagueEntries < 1) return false;
  const scope = { competitionUuid, seasonUuid: uuid };
  return (await readOnce('enteredGames', scope, 'localDataOnly')).rows.length >= maxLeagueEntries;
}

/** Whether the season lets the user into one more game; says so where it doesn't. */
export async function checkSeasonEntryLimit(season: Season): Promise<boolean> {
  if (!(await isSeasonEntryLimitReached(season))) return true;
  const t = appText(currentLanguage());
  const message = t('tooManyEntries', { max: season.maxLeagueEntries });
  await showInfoDialog({ title: t('cantEnterGame'), message });
  return false;
}

/** Whoever is in the game already may change with what. */
const checkGameEntryLimit = async (game: EnteredGame, season: Season) =>
  game.userEntriesCount > 0 || checkSeasonEntryLimit(season);

/** Those that the user can enter. */
async function teamsFor(game: EnteredGame, season: Season) {
  const { competitionUuid, seasonUuid } = game;
  const gamePeriodId = entryPeriodId(game, season);
  return (await readOnce('rosters', { competitionUuid, seasonUuid, type: rosterTypeOf(game), gamePeriodId })).rows;
}

/** Whoever has only one team needn't choose the one for a league. Others see the choice at once. */
async function onlyTeamFor(game: EnteredGame, season: Season) {
  const { type, userEntriesCount, competitionUuid, seasonUuid } = game;
  if (type !== 'league' || userEntriesCount) return undefined;
  const scope = { competitionUuid, seasonUuid };
  const [user] = (await readOnce('gameUser', scope, 'localDataOnly')).rows;
  if (user?.teamsCount !== 1) return undefined;
  const teams = await teamsFor(game, season);
  return teams.length === 1 ? teams[0] : undefined;
}

async function isForeign({ countries, competitionUuid, seasonUuid }: EnteredGame) {
  if (!countries.length) return false;
  const [user] = (await readOnce('gameUser', { competitionUuid, seasonUuid })).rows;
  return user && !allowsUserCountry(countries, user.countryId);
}

/** The game's page says why not. */
async function canEnter(game: EnteredGame, season: Season) {
  const hasNoTeam = !canMakeRoster(game, season) && !(await teamsFor(game, season)).length;
  return !entryBlocker(game, season, { hasNoTeam, isForeign: await isForeign(game) });
}

/** Fetched when it is asked for: whoever has one team rarely needs it. */
const loadSheet = async () => (await import('./enter-game-sheet')).openEnterGameModal;

/** Nobody enters such a league by hand. */
async function changeLeague(game: EnteredGame) {
  const league = await whileHere(import('./change-league'));
  await (game.countryId ? league?.changeCountryLeague() : league?.changeTeamLeague(game));
}

async function enterTeam(game: EnteredGame, team: Roster): Promise<Outcome | undefined> {
  const outcome = await saveEntries(game, { enter: [team], leave: [] });
  if (handleFinalFailure(outcome.failure)) return undefined;
  if (outcome.failure) {
    const openSheet = await loadSheet();
    const sheetOutcome = openSheet(game, team);
    showEntriesFailure(outcome, [team]); // over the sheet, in which it can be tried again
    return sheetOutcome;
  }
  logEvent('joined_to_game');
  return outcome;
}

/** It may have closed since it was listed. A league goes on taking teams, so nobody waits for news of it. */
const hasBegunSince = ({ type, status, startGamePeriod }: EnteredGame) =>
  type === 'contest' && status === 'upcoming' && (startGamePeriod?.startsAt?.getTime() ?? Infinity) <= now();

/** Nothing where the game is gone, once its user has read so. */
async function findGame({ id }: { id: string }): Promise<{ game: EnteredGame; season: Season } | undefined> {
  await loadLaterTexts();
  const { scope, season } = competitionScope.getState();
  if (!scope || !season) throw new Error('No season is known yet');
  const wanted = { ...scope, uid: id };
  const { rows, error } = await readOnce('game', wanted);
  const [known] = rows;
  const news = known && hasBegunSince(known) ? await readAgainWithin('game', wanted) : undefined;
  const game = news?.rows[0] ?? known;
  if (game) return { game, season };
  if (error && !isNotFound(error)) throw error;
  await showGameIsGone();
  return undefined;
}

/** Leads to the game's page once the user is in, unless that is to stay where it is. */
export async function openGameEntry(wanted: { id: string }, { stayOnPage = false } = {}): Promise<void> {
  const isStillHere = notePlace();
  const found = await findGame(wanted);
  if (!found || !isStillHere()) return;
  const { game, season } = found;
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
export async function promptEntriesAndJoin(wanted: { id: string }, slot: number): Promise<void> {
  const isStillHere = notePlace();
  const found = await findGame(wanted);
  if (!found || !isStillHere()) return;
  const { game, season } = found;
  if (!(await canEnter(game, season)) || !(await checkGameEntryLimit(game, season))) return;
  const { showCreateRosterSheet } = await import('../picker');
  if (!isStillHere()) return;
  const team = await showCreateRosterSheet({ type: rosterTypeOf(game), slot, period: contestPeriod(game) });
  const outcome = team && (await enterTeam(game, team));
  if (outcome) showGameMessage(game, outcome);
}
