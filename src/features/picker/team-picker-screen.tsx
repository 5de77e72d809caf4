// The picker: the team on the track with its budget, tools and boosters, and the list of players beside it.
import type { ReactNode } from 'react';
import type { Roster } from '../../data/reads';
import { useLeaveGuard } from '../../foundation/navigation/leave-guard';
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { gameKindLabel, useText } from '../../l10n';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { showDiscardDialog } from '../../ui/kit/confirm-dialog';
import { markRoot } from '../../ui/kit/root-mark';
import { showSnackMessage } from '../../ui/kit/snacks';
import { RosterPitch } from '../pitch';
import { BoostersRow } from './boosters-row';
import { BudgetBar, StartLights } from './budget-bar';
import { InfoBar, SubstitutionsCost } from './info-bar';
import { PickerPitch } from './picker-pitch';
import { PickerTools } from './picker-tools';
import { SaveButton } from './save-button';
import { SelectorPanel } from './selector-panel';
import { isBeingSaved, isChanged, teamPicker } from './team-picker';
import styles from './team-picker-screen.module.css';
import { useBoughtPlayers } from './use-bought-players';
import { usePickerFocus } from './use-picker-focus';
import { usePickerNews } from './use-picker-news';
import { useUnsavedPicks } from './use-unsaved-picks';

interface TeamPickerScreenProps {
  /** Shown instead of the list of players. */
  sidePanel?: ReactNode;
  /** Called after a save. By default, the picker leaves its page. */
  onSaved?: (team: Roster | undefined) => void;
}

const markPicker = () => markRoot('data-picker');

export function TeamPickerScreen({ sidePanel, onSaved }: TeamPickerScreenProps) {
  const isSelectorVisible = useScreen(teamPicker, (state) => state.isPlayerSelectorVisible);
  const width = useBreakpoint();
  const { pitch, players, goToList, goToFirstPlace, leaveList } = usePickerFocus();
  const isResumed = useUnsavedPicks();
  if (!isResumed) return <TeamPickerSkeleton />;
  return (
    <div className={styles.picker}>
      <PickerEffects />
      <section className={styles.team} data-theme="dark">
        <div className={styles.head}>
          <BudgetBar />
          <PickerTools onDone={goToFirstPlace} />
        </div>
        <div ref={pitch} className={styles.track}>
          <StartLights />
          <PickerPitch className={styles.pitch} onChoose={goToList} />
        </div>
        <BoostersRow />
        <div className={styles.foot} data-sticky-footer>
          <InfoBar />
          <div ref={markPicker} className={styles.save}>
            <SubstitutionsCost />
            <SaveButton onSaved={onSaved} />
          </div>
        </div>
      </section>
      {(width >= 992 || (width >= 768 && isSelectorVisible)) && (
        // biome-ignore lint/a11y/noStaticElementInteractions: it only handles Escape
        <section ref={players} className={styles.players} onKeyDown={leaveList}>
          {sidePanel || <SelectorPanel />}
        </section>
      )}
    </div>
  );
}

/** Shown while the team is loading, as large as the picker. */
export const TeamPickerSkeleton = () => (
  <div className={styles.picker}>
    <section className={styles.team} data-theme="dark" data-skeleton>
      <div className={styles.track}>
        <RosterPitch type="team" editable="normal" slots={undefined} />
      </div>
    </section>
    <section className={styles.players} />
  </div>
);

/** Renders nothing: what these hooks follow must not rerender the picker. */
function PickerEffects() {
  useUnsavedGuard();
  usePickerNews();
  useBoughtPlayers();
  return null;
}

/** Asks before the user leaves unsaved picks. */
function useUnsavedGuard() {
  const t = useText();
  const picker = useScreenStore(teamPicker);
  const isUnsaved = useScreen(teamPicker, isChanged);
  useLeaveGuard(isUnsaved, async () => {
    const state = picker.getState();
    if (!isChanged(state)) return true;
    if (isBeingSaved(state)) {
      showSnackMessage(t('saving')); // the picker leaves after the save, or shows why it failed
      return false;
    }
    const isDiscarded = await showDiscardDialog(gameKindLabel(t, state.task.type));
    if (isDiscarded) state.discard();
    const latest = picker.getState();
    return isDiscarded || (latest.hasPeriodBegun && !isChanged(latest)); // the deadline has closed the question, and no unsaved picks are left
  });
}
