// What a tap on "Enter" does, wherever the game is shown: `openGameEntry(game)`.
import { gamePage, goTo } from '../../foundation/destinations';
import { notePlace } from '../../foundation/navigation';
import { competitionScope, openPeriodId } from '../../foundation/scope';
import { readOnce } from '../../foundation/use-store';
import { appText, currentLanguage, loadLaterTexts } from '../../l10n';
import type { Season } from '../../models/season';
import { logEvent } from '../../platform/analytics';
import { showInfoDialog } from '../../ui/kit/confirm-dialog';
import { showSnackMessage } from '../../ui/kit/snacks';
import { type EnteredGame, saveEntries, showGameMessage } from './save-entries';

/** A season without a limit says 0. */
async function isSeasonEntryLimitReached({ competitionUuid, uuid, maxLeagueEntries }: Season) {
  if (maxLeagueEntries < 1) return false;
  const scope = { competitionUuid, seasonUuid: uuid };
  return (await readOnce('enteredGames', scope, 'localDataOnly')).rows.length >= maxLeagueEntries;
}

/** Whoever is in the game already may change with what. */
async function checkGameEntryLimit(game: EnteredGame, season: Season): Promise<boolean> {
  if (game.userEntriesCount || !(await isSeasonEntryLimitReached(season))) return true;
  const t = appText(currentLanguage());
  const message = t('tooManyEntries', { max: season.maxLeagueEntries });
  await showInfoDialog({ title: t('cantEnterGame'), message });
  return false;
}

/** Whoever has only one team needn't choose the one for a league. */
async function onlyTeamFor({ type, userEntriesCount, competitionUuid, seasonUuid }: EnteredGame, season: Season) {
  if (type !== 'league' || userEntriesCount) return undefined;
  const scope = { competitionUuid, seasonUuid };
  const { rows } = await readOnce('rosters', { ...scope, type: 'team', gamePeriodId: openPeriodId(season) });
  return rows.length === 1 ? rows[0] : undefined;
}

/** Leads to the game's page once the user is in, unless that is to stay where it is. */
export async function openGameEntry({ id }: { id: string }, { stayOnPage = false } = {}) {
  await loadLaterTexts();
  const { scope, season } = competitionScope.getState();
  if (!scope || !season) return;
  const isStillHere = notePlace();
  const [game] = (await readOnce('game', { ...scope, uid: id })).rows;
  if (!game) return showSnackMessage(appText(currentLanguage())('gamesNotLoaded'), 'failure');
  if (!(await checkGameEntryLimit(game, season))) return;
  const team = await onlyTeamFor(game, season);
  if (!team) return goTo(gamePage('view', game));
  const outcome = await saveEntries(game, { enter: [team], leave: [] });
  logEvent('joined_to_game');
  showGameMessage(game, outcome);
  if (!stayOnPage && isStillHere()) await goTo(gamePage('view', { ...game, isEntered: true }));
}
