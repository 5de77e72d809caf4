// Runs a swap and shows the result, even if the user has left the page meanwhile.
import type { Roster } from '../../data/reads';
import { rememberPage } from '../../foundation/navigation/navigation';
import { useScreenStore } from '../../foundation/screen-state';
import { useSeason } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { currentSession } from '../../foundation/store/session';
import { type AppText, rosterLabel, useKitText, useText } from '../../l10n';
import { firstErrorMessage, isSignedOut, isUnanswered } from '../../shared/errors';
import { showConfirmDialog } from '../../ui/kit/confirm-dialog';
import { showSnackMessage } from '../../ui/kit/snacks';
import { canSwap, type QuickSwapModel, swappableSlots } from './quick-swap-model';
import { noPlayers, quickSwap } from './quick-swap-state';
import { ChangedElsewhere, MissingTurbo, runQuickSwap, type SwapOutcome, UnconfirmedSwap } from './run-quick-swap';
import { useSwapWords } from './swap-words';

/**
 * Swaps two chosen players in the teams that `swappableSlots` yields, and lets the user retry the
 * ones that failed. In the function that `useSwap` returns, `outcomes` keeps the latest result per
 * slot for the dialog, while `remaining` holds the slots with an error and feeds the next round.
 * The store's `isSaving` flag spans all rounds, including the time the dialog is open, so a second
 * call returns at once. The function here turns one outcome into a sentence; the known error
 * classes are tested first, so their wording wins over a message found inside the error.
 */
function outcomeText(t: AppText, turbo: string, { error }: SwapOutcome): string {
  if (!error) return t('swapTeamChanged');
  if (error instanceof ChangedElsewhere) return t('swapTeamChangedElsewhere');
  if (error instanceof MissingTurbo) return t('swapTeamLacksTurbo', { turbo });
  if (error instanceof UnconfirmedSwap) return t('swapTeamPerhapsChanged');
  const reason = firstErrorMessage(error);
  if (reason) return t('swapTeamRefusedBecause', { reason });
  return t(isUnanswered(error) ? 'swapTeamNotAnswered' : 'swapTeamRefused');
}

export function useSwap(onDone: () => void) {
  const t = useText();
  const kit = useKitText();
  const season = useSeason();
  const turbo = useSport().boosterName('turbo');
  const store = useScreenStore(quickSwap);
  const { teamsRef } = store.getState();
  const { item } = useSwapWords(teamsRef.type);
  const nameOf = (team: Roster) => rosterLabel(t, team);

  /** Resolves to whether the user wants to try again with the teams that were not changed. */
  const offerRetry = (outcomes: readonly SwapOutcome[], teams: readonly Roster[]) => {
    const lines = outcomes.map((outcome) => {
      const team = teams.find(({ slot }) => slot === outcome.slot);
      return `${team ? nameOf(team) : outcome.slot}: ${outcomeText(t, turbo, outcome)}`;
    });
    // One unconfirmed team is enough to replace the title, since neither "not done" nor "partly
    // done" would be certain. Otherwise two failures out of two give "not done", and one out of
    // two gives "partly done".
    const isUnconfirmed = outcomes.some(({ error }) => error instanceof UnconfirmedSwap);
    const title = outcomes.every(({ error }) => error) ? t('swapNotDone') : t('swapPartlyDone', { item: item(1) });
    return showConfirmDialog({
      title: isUnconfirmed ? t('swapPerhapsNotDone') : title,
      message: lines.join('\n'),
      confirmLabel: kit('tryAgain'),
      cancelLabel: t('close'),
    });
  };

  return async (model: QuickSwapModel): Promise<void> => {
    const [out, into] = model.players;
    // Reads the store at the time of the call and not at render, so a second tap is stopped even
    // before the button has been drawn again.
    if (store.getState().isSaving || !season || !out || !into || !canSwap(model)) return;
    const rosterArgs = { competitionUuid: season.competitionUuid, seasonUuid: season.uuid, ...teamsRef };
    let outcomes: SwapOutcome[] = swappableSlots(model).map((slot) => ({ slot }));
    // An outcome without an error counts as changed, so the first round must start from the whole
    // list. If that round throws, both lists still have the same length and `finally` leaves the
    // players chosen.
    let remaining = outcomes;
    const isStillHere = rememberPage();
    const { userId } = currentSession() ?? {};
    const isSameUser = () => currentSession()?.userId === userId; // another user must not see these teams
    store.setState({ isSaving: true });
    try {
      do {
        const latest = await runQuickSwap(
          remaining.map(({ slot }) => slot),
          { season, out, into, nameOf },
          rosterArgs,
        );
        // A retry covers just the failed slots, so slots missing from `latest` keep their earlier
        // outcome. If slot 2 of 1, 2 and 3 failed, the second round answers for 2 alone, and 1 and
        // 3 stay done.
        outcomes = outcomes.map((outcome) => {
          const next = latest.find(({ slot }) => slot === outcome.slot) ?? outcome;
          // A retry without an answer doesn't show what became of the first attempt.
          return outcome.error instanceof UnconfirmedSwap && isUnanswered(next.error) ? outcome : next;
        });
        // The conditions below run in this order so that the dialog, which names the teams, is not
        // opened after a change of user or a sign-out.
        remaining = outcomes.filter(({ error }) => error);
      } while (
        remaining.length &&
        isSameUser() &&
        !remaining.some(({ error }) => isSignedOut(error)) &&
        (await offerRetry(outcomes, model.teams))
      );
    } finally {
      // If no team was changed, the players stay chosen.
      store.setState({ isSaving: false, ...(remaining.length < outcomes.length && { players: noPlayers }) });
    }
    if (remaining.length || !isSameUser()) return;
    showSnackMessage(t('swapDone'));
    if (isStillHere()) onDone();
  };
}
