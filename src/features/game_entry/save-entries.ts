// Enters teams into a game or takes them out of it, and shows the result.
import type { Roster } from '../../data/reads';
import { appSettings } from '../../foundation/app-settings';
import { operate } from '../../foundation/store/use-store';
import { type AppText, appText, currentLanguage, formatsOf, gameKindLabel, rosterLabel } from '../../l10n';
import { errorFromRecord, firstErrorMessage, isNotFound, isNotVerified, isSignedOut } from '../../shared/errors';
import { rosterTypeOf } from '../../shared/games';
import { getVerifiedFirst } from '../../tessary_engine/account-state';
import { showInfoDialog } from '../../ui/kit/confirm-dialog';
import { showSnackMessage } from '../../ui/kit/snacks';
import type { GameToEnter } from './entry-rules';

interface Changes {
  enter: readonly Roster[];
  /** The slots whose teams leave the game. */
  leave: readonly number[];
  isRetry?: boolean;
}

export interface Outcome {
  /** The slots of the teams that have entered, and of those that have left. */
  entered: readonly number[];
  left: readonly number[];
  /** No team has entered, but the user still has one in the game. */
  isStillIn?: boolean;
  failure?: unknown;
}

/** Sends one request after the other. If one fails, those before it stay saved. */
export async function saveEntries(game: GameToEnter, { enter, leave, isRetry }: Changes): Promise<Outcome> {
  const { id: gameId, competitionUuid, seasonUuid } = game;
  const teams = enter.map(({ externalId, slot }) => ({ externalId, slot }));
  try {
    const args = { competitionUuid, seasonUuid, gameId, enter: teams, leave, isRetry };
    const { failure, ...saved } = await operate('saveGameEntries', args);
    return { ...saved, failure: failure && errorFromRecord(failure) };
  } catch (failure) {
    return { entered: [], left: [], failure };
  }
}

/** "1 Team", "3 Lineups". */
export const entryCountText = (t: AppText, type: 'team' | 'lineup', count: number) =>
  t('countWithNoun', {
    count,
    singular: gameKindLabel(t, type),
    plural: t(`${type}s`),
  });

export function showGameMessage(game: GameToEnter, { entered, left, isStillIn }: Outcome) {
  const t = appText(currentLanguage());
  const count = (slots: readonly number[]) => entryCountText(t, rosterTypeOf(game), slots.length);
  if (entered.length) showSnackMessage(t('joinedTeamToGame', { team: count(entered), game: game.name }));
  if (!left.length) return;
  const isOut = !entered.length && !isStillIn;
  showSnackMessage(
    isOut
      ? t('unjoinedGameSuccessfully', { gameName: game.name })
      : t('removedFromGame', { team: count(left), game: game.name }),
  );
}

export function showGameIsGone() {
  const t = appText(currentLanguage());
  return showInfoDialog({ title: t('gameGone'), message: t('gameGoneAbout') });
}

/** Inside a host app, accounts are verified elsewhere: there, only the back end's message is shown. */
const canGetVerified = !appSettings.isHosted;

/**
 * Returns true if a retry is pointless: the game is gone, the user is signed out, or has to get verified. Shows a dialog for the first,
 * and opens "Get verified" for the last.
 */
export function handleFinalFailure(failure: unknown): boolean {
  const needsVerification = canGetVerified && isNotVerified(failure);
  if (needsVerification) void getVerifiedFirst();
  if (isNotFound(failure)) void showGameIsGone();
  return needsVerification || isNotFound(failure) || isSignedOut(failure);
}

/** Shows why not all changes were saved, and which ones were. */
export function showEntriesFailure({ entered, left, failure }: Outcome, rosters: readonly Roster[]) {
  const t = appText(currentLanguage());
  const { formatNames } = formatsOf(currentLanguage());
  const errorMessage = firstErrorMessage(failure);
  const namesOf = (slots: readonly number[]) =>
    formatNames(rosters.filter(({ slot }) => slots.includes(slot)).map((roster) => rosterLabel(t, roster)));
  const savedChanges = [
    ...(entered.length ? [t('nowInGame', { teams: namesOf(entered) })] : []),
    ...(left.length ? [t('nowOutOfGame', { teams: namesOf(left) })] : []),
  ];
  void showInfoDialog({
    title: t(errorMessage ? 'internalError' : savedChanges.length ? 'entriesPartlySaved' : 'entriesNotSaved'),
    message: [errorMessage ?? t('selectionStays'), ...savedChanges].join('\n'),
  });
}
