// The page of a user's team in a game period: for picking it until the deadline, for reading it from then on.
import { type ReactNode, useEffect } from 'react';
import { entryEditor, goTo } from '../../foundation/destinations';
import { useParams } from '../../foundation/navigation';
import { useSeasonScope } from '../../foundation/scope';
import { ScreenScope, useScreen, useScreenStore } from '../../foundation/screen-state';
import { useStore } from '../../foundation/use-store';
import { useText } from '../../l10n';
import { BarButton } from '../../ui/kit/bar-button';
import { showAppModal } from '../../ui/kit/overlays';
import { ErrorState } from '../../ui/kit/states';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { PeriodSelectorBar } from '../../ui/shell/period-selector-bar';
import { RosterPitch } from '../pitch';
import { playersListState } from '../players';
import { NameSheet } from './name-sheet';
import styles from './roster-editor-page.module.css';
import type { PickerTask } from './saved-team';
import { teamPicker } from './team-picker';
import { TeamPickerScreen } from './team-picker-screen';
import { TeamView } from './team-view';
import { usePickerTask } from './use-picker-task';

export function RosterEditorPage() {
  const t = useText();
  const { task, failed } = usePickerTask();
  const { type, slot, gamePeriodId, season } = task ?? {};
  const isView = useParams().mode === 'view';
  useRightMode(task);
  if (!task) {
    return (
      <PageScaffold title={t('yourTeam')} rows={<Periods />}>
        <div className={styles.waiting} data-theme="dark">
          {failed ? (
            <ErrorState message={t('playersNotLoaded')} onRetry={failed.refresh} />
          ) : (
            <RosterPitch type="team" slots={undefined} />
          )}
        </div>
      </PageScaffold>
    );
  }
  return (
    <ScreenScope
      key={[season?.competitionUuid, season?.uuid, type, slot, gamePeriodId].join()}
      of={teamPicker}
      options={task}
    >
      <FollowTask task={task} />
      <ScreenScope of={playersListState}>
        <Frame canRename={!isView || Boolean(task.saved)}>{isView ? <TeamView /> : <TeamPickerScreen />}</Frame>
      </ScreenScope>
    </ScreenScope>
  );
}

/** Whoever comes to a period that has begun reads the team, and edits it while it hasn't. */
function useRightMode(task: PickerTask | undefined) {
  const { mode } = useParams();
  const periods = useStore('gamePeriods', useSeasonScope()).rows;
  const period = periods.find(({ id }) => id === task?.gamePeriodId);
  const isOpen = period && ['default', 'created'].includes(period.state);
  const right = isOpen === undefined ? undefined : isOpen ? (task?.saved ? 'edit' : 'create') : 'view';
  const { type, slot } = task ?? {};
  useEffect(() => {
    const isWrong = right && (right === 'view') !== (mode === 'view');
    if (isWrong && type && slot && period)
      void goTo(entryEditor(type, slot, { mode: right, period }), undefined, { replace: true });
  }, [right, mode, type, slot, period]);
}

/** Hands on what the cache learns while somebody picks. */
function FollowTask({ task }: { task: PickerTask }) {
  const picker = useScreenStore(teamPicker);
  useEffect(() => {
    if (picker.getState().task !== task) picker.getState().refresh(task);
  }, [picker, task]);
  return null;
}

function Periods() {
  const { rosterType, slot } = useParams();
  const periods = useStore('gamePeriods', useSeasonScope());
  const type = rosterType === 'lineup' ? 'lineup' : 'team';
  return (
    <PeriodSelectorBar
      periods={periods.status === 'loading' ? undefined : periods.rows}
      entry={{ type, slot: Number(slot) }}
    />
  );
}

function Frame({ canRename, children }: { canRename: boolean; children: ReactNode }) {
  const t = useText();
  const picker = useScreenStore(teamPicker);
  const name = useScreen(teamPicker, (state) => state.name);
  const isSaving = useScreen(teamPicker, (state) => state.isSaving);
  const rename = () =>
    showAppModal(
      (close) => (
        <teamPicker.context value={picker}>
          <NameSheet onDone={close} />
        </teamPicker.context>
      ),
      { sheet: true },
    );
  return (
    <PageScaffold
      title={name}
      rows={<Periods />}
      actions={
        canRename && !isSaving && <BarButton icon="edit" aria-label={t('renameIt')} onPress={() => void rename()} />
      }
    >
      {children}
    </PageScaffold>
  );
}
