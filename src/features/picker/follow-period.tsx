// Leads to the right page of a team as its game period goes on: it is picked until the deadline, and read from then on.
import { useCallback, useEffect } from 'react';
import { useNewsAtDeadline } from '../../foundation/deadline-news';
import { entryEditor, goTo } from '../../foundation/destinations';
import { useLookup } from '../../foundation/lookup';
import { completeQuery, useParams, useQuery } from '../../foundation/navigation';
import { type usePeriodOf, useRosterPeriod } from '../../foundation/roster-period';
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { useSport } from '../../foundation/sport';
import { useFormat, useText } from '../../l10n';
import { isUpcoming } from '../../shared/game-period-status';
import { showInfoDialog } from '../../ui/kit/confirm-dialog';
import { closeOverlaysOfPage } from '../../ui/kit/overlays';
import { isChanged, teamPicker } from './team-picker';

export function FollowPeriod() {
  const giveUp = useGiveUp();
  const isView = useParams().mode === 'view';
  const picker = useScreenStore(teamPicker);
  const isSaving = useScreen(teamPicker, (state) => state.isSaving);
  const { type, period, periods } = useRosterPeriod();
  useNewsAtDeadline(period?.startsAt?.getTime(), periods.refresh);
  // An address that doesn't name the period would be about the next one from the deadline on, and all that is picked would be gone.
  const isSettled = useLookup(({ isOver }) => isOver);
  useEffect(() => {
    if (period && isSettled)
      completeQuery(type === 'lineup' ? { period: period.parentId ?? '', slate: period.id } : { period: period.id });
  }, [type, period, isSettled]);
  const isNamed = useQuery().period !== undefined;
  const isWrong = period !== undefined && isUpcoming(period) === isView && !isSaving;

  useEffect(() => {
    if (!isWrong) return;
    const state = picker.getState();
    const { type, slot, saved } = state.task;
    if (!isView && isChanged(state)) giveUp();
    const mode = !isView ? 'view' : saved ? 'edit' : 'create';
    void goTo(entryEditor(type, slot, { mode, period: isNamed ? period : undefined }), undefined, { replace: true });
  }, [isWrong, isView, isNamed, period, picker, giveUp]);
  return null;
}

/** The same for a picker in a sheet, which closes. */
export function CloseAtDeadline({ periods, period }: ReturnType<typeof usePeriodOf>) {
  const giveUp = useGiveUp();
  const isSaving = useScreen(teamPicker, (state) => state.isSaving);
  useNewsAtDeadline(period?.startsAt?.getTime(), periods.refresh);
  const isOver = period !== undefined && !isUpcoming(period) && !isSaving;
  useEffect(() => {
    if (isOver) giveUp();
  }, [isOver, giveUp]);
  return null;
}

/** Lets go of picks that nobody can save any more, and says why. */
function useGiveUp() {
  const t = useText();
  const { formatNoun } = useFormat();
  const { gamePeriodWord } = useSport();
  const picker = useScreenStore(teamPicker);
  return useCallback(() => {
    picker.getState().discard();
    closeOverlaysOfPage();
    const message = t('deadlinePassedMessage', { period: formatNoun(gamePeriodWord) });
    void showInfoDialog({ title: t('deadlinePassed'), message });
  }, [picker, t, formatNoun, gamePeriodWord]);
}
