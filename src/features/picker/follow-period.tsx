// Leads to the right page of a team as its game period goes on: it is picked until the deadline, and read from then on.
import { useEffect } from 'react';
import type { Roster } from '../../data/reads';
import { useNewsAtDeadline } from '../../foundation/deadline-news';
import { entryEditor, goTo } from '../../foundation/destinations';
import { openQuestion } from '../../foundation/leave-guard';
import { useParams, useQuery } from '../../foundation/navigation';
import { useNamedPeriod, type usePeriodOf, useRosterPeriod } from '../../foundation/roster-period';
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { useText } from '../../l10n';
import { isUpcoming } from '../../shared/game-period-status';
import { showInfoDialog } from '../../ui/kit/confirm-dialog';
import { closeOverlaysOfPage, closeOverlaysOfScreen, useThisScreen } from '../../ui/kit/overlays';
import { useStableCallback } from '../../ui/kit/use-stable-callback';
import { refetchTeamAtDeadline } from './refetch-team';
import { isArrived, isChanged, teamPicker } from './team-picker';
import { type Saved, useSavedTeam } from './use-saved-team';

export function FollowPeriod() {
  const isView = useParams().mode === 'view';
  const picker = useScreenStore(teamPicker);
  const { type, period, periods } = useRosterPeriod();
  const giveUp = useGiveUp(period);
  useNamedPeriod({ type, period });
  const isNamed = useQuery().period !== undefined;

  const follow = useStableCallback(() => {
    const { slot, saved } = picker.getState().task;
    const mode = !isView ? 'view' : saved ? 'edit' : 'create';
    void goTo(entryEditor(type, slot, { mode, period: isNamed ? period : undefined }), undefined, { replace: true });
  });
  useDeadline({ period, periods }, !isView, async (saved) => {
    const isLeaving = openQuestion();
    if (!saved && isChanged(picker.getState())) giveUp();
    else if (isLeaving) closeOverlaysOfPage(); // nothing is left to ask about
    if (!(await isLeaving)) follow();
  });
  const isOpen = isView && period !== undefined && isUpcoming(period);
  useEffect(() => {
    if (isOpen) follow();
  }, [isOpen, follow]);
  return null;
}

type ShownPeriod = Pick<ReturnType<typeof usePeriodOf>, 'period' | 'periods'>;

/** The same for a picker in a sheet, which closes. */
export function CloseAtDeadline({ onSaved, ...shown }: ShownPeriod & { onSaved: (team: Roster | undefined) => void }) {
  const giveUp = useGiveUp(shown.period);
  useDeadline(shown, true, (saved) => (saved ? onSaved(saved.team) : giveUp()));
  return null;
}

/**
 * Ends the picking once the game period has begun. Only what is unsettled is waited for. Where nobody has answered a save, the back end
 * is asked for the team before `leave` hears whether it is saved.
 */
function useDeadline({ period, periods }: ShownPeriod, isPicking: boolean, leave: (saved: Saved | undefined) => void) {
  const picker = useScreenStore(teamPicker);
  const screen = useThisScreen();
  const { confirmIfSaved } = useSavedTeam();
  useNewsAtDeadline(period?.startsAt?.getTime(), periods.refresh);
  const isOver = period !== undefined && !isUpcoming(period);
  const isDue = useScreen(teamPicker, ({ isUnsettled }) => isOver && isPicking && !isUnsettled);

  const end = useStableCallback(async (isHere: () => boolean) => {
    if (screen) closeOverlaysOfScreen(screen);
    await new Promise((done) => setTimeout(done)); // what was open takes back first what nobody has confirmed
    const state = picker.getState();
    if (state.sent.length && !isArrived(state)) {
      picker.setState({ isSaving: true });
      await refetchTeamAtDeadline(picker);
      picker.setState({ isSaving: false });
    }
    if (isHere()) leave(confirmIfSaved());
  });
  const deadline = period?.startsAt?.getTime();
  useEffect(() => picker.setState({ isOver, deadline }), [picker, isOver, deadline]);
  useEffect(() => {
    if (!isDue) return;
    let isHere = true;
    void end(() => isHere);
    return () => {
      isHere = false;
    };
  }, [isDue, end]);
}

/** Lets go of picks that nobody can save any more, and says why. */
function useGiveUp(period: ShownPeriod['period']) {
  const t = useText();
  const picker = useScreenStore(teamPicker);
  return () => {
    picker.getState().discard();
    closeOverlaysOfPage();
    const message = t('deadlinePassedForDay', { day: period?.name ?? '' }); // whoever was about to leave reads it elsewhere
    void showInfoDialog({ title: t('deadlinePassed'), message, outlivesPage: true });
  };
}
