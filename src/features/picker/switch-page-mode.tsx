// Keeps a team's page in the right mode: the team is picked until the deadline, and only shown from then on.
import { useEffect } from 'react';
import type { Roster } from '../../data/reads';
import { entryEditor, goTo } from '../../foundation/navigation/destinations';
import { pendingAnswer } from '../../foundation/navigation/leave-guard';
import { useParams, useQuery } from '../../foundation/navigation/navigation';
import { useRefreshAtDeadline } from '../../foundation/navigation/refresh-at-deadline';
import { usePeriodInAddress, type usePeriodOf, useRosterPeriod } from '../../foundation/navigation/roster-period';
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { useText } from '../../l10n';
import { isUpcoming } from '../../shared/game-period-status';
import { showInfoDialog } from '../../ui/kit/confirm-dialog';
import { closeOverlaysOfPage, closeOverlaysOfScreen, useThisScreen } from '../../ui/kit/overlays';
import { useStableCallback } from '../../ui/kit/use-stable-callback';
import { refetchTeamAtDeadline } from './refetch-team';
import { hasSaveArrived, isChanged, teamPicker } from './team-picker';
import { type SaveResult, useSavedTeam } from './use-saved-team';

export function SwitchPageMode() {
  const isView = useParams().mode === 'view';
  const picker = useScreenStore(teamPicker);
  const { type, period, periods } = useRosterPeriod();
  const discardPicks = useDiscardAtDeadline(period);
  usePeriodInAddress({ type, period });
  const isPeriodInAddress = useQuery().period !== undefined;

  const openOtherMode = useStableCallback(() => {
    const { slot, saved } = picker.getState().task;
    const mode = !isView ? 'view' : saved ? 'edit' : 'create';
    void goTo(entryEditor(type, slot, { mode, period: isPeriodInAddress ? period : undefined }), undefined, {
      replace: true,
    });
  });
  useDeadline({ period, periods }, !isView, async (saved) => {
    const leaveAnswer = pendingAnswer(); // to the question whether to leave the page, if it is open now
    if (!saved && isChanged(picker.getState())) discardPicks();
    else if (leaveAnswer) closeOverlaysOfPage(); // no unsaved picks are left to ask about
    if (!(await leaveAnswer)) openOtherMode();
  });
  const isPeriodOpen = isView && period !== undefined && isUpcoming(period);
  useEffect(() => {
    if (isPeriodOpen) openOtherMode();
  }, [isPeriodOpen, openOtherMode]);
  return null;
}

type ShownPeriod = Pick<ReturnType<typeof usePeriodOf>, 'period' | 'periods'>;

/** Closes a picker in a sheet at the deadline. */
export function CloseAtDeadline({ onSaved, ...shown }: ShownPeriod & { onSaved: (team: Roster | undefined) => void }) {
  const discardPicks = useDiscardAtDeadline(shown.period);
  useDeadline(shown, true, (saved) => (saved ? onSaved(saved.team) : discardPicks()));
  return null;
}

/**
 * Ends the picking once the game period has begun and nothing is unsettled. After a save without an answer, the team is refetched:
 * `leave` gets it if that save has arrived.
 */
function useDeadline(
  { period, periods }: ShownPeriod,
  isPicking: boolean,
  leave: (saved: SaveResult | undefined) => void,
) {
  const picker = useScreenStore(teamPicker);
  const screen = useThisScreen();
  const { confirmIfSaved } = useSavedTeam();
  useRefreshAtDeadline(period?.startsAt?.getTime(), periods.refresh);
  const hasPeriodBegun = period !== undefined && !isUpcoming(period);
  const isDue = useScreen(teamPicker, ({ isUnsettled }) => hasPeriodBegun && isPicking && !isUnsettled);

  const end = useStableCallback(async (isHere: () => boolean) => {
    if (screen) closeOverlaysOfScreen(screen);
    await new Promise((done) => setTimeout(done)); // a closed booster sheet first takes back what wasn't confirmed
    const state = picker.getState();
    if (state.sent.length && !hasSaveArrived(state)) {
      picker.setState({ isSaving: true });
      await refetchTeamAtDeadline(picker);
      picker.setState({ isSaving: false });
    }
    if (isHere()) leave(confirmIfSaved());
  });
  const deadline = period?.startsAt?.getTime();
  useEffect(() => picker.setState({ hasPeriodBegun, deadline }), [picker, hasPeriodBegun, deadline]);
  useEffect(() => {
    if (!isDue) return;
    let isHere = true;
    void end(() => isHere);
    return () => {
      isHere = false;
    };
  }, [isDue, end]);
}

/** Discards picks that can't be saved after the deadline, and shows why. */
function useDiscardAtDeadline(period: ShownPeriod['period']) {
  const t = useText();
  const picker = useScreenStore(teamPicker);
  return () => {
    picker.getState().discard();
    closeOverlaysOfPage();
    const message = t('deadlinePassedForDay', { day: period?.name ?? '' });
    void showInfoDialog({ title: t('deadlinePassed'), message, outlivesPage: true }); // the user may be leaving the page
  };
}
