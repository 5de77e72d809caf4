// The page of a user's team in a game period: for picking it until the deadline, for reading it from then on.
import { type ReactNode, useEffect } from 'react';
import { useParams } from '../../foundation/navigation/navigation';
import { selectablePeriods, useRosterPeriod } from '../../foundation/navigation/roster-period';
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { withPeriodPoints } from '../../foundation/season/shown-roster';
import { gameKindAbbreviation, gameKindLabel, useText } from '../../l10n';
import { OVERALL } from '../../shared/rosters';
import { BarButton } from '../../ui/kit/bar-button';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { showAppModal, useThisScreen } from '../../ui/kit/overlays';
import { ErrorState, LoadingState } from '../../ui/kit/states';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { PeriodSelectorBar } from '../../ui/shell/period-selector-bar';
import { useLaunchCountdown } from '../../ui/shell/season-notices';
import {
  keyOf,
  PickerScope,
  type PickerTask,
  SwitchPageMode,
  savedNameOf,
  type TeamPickerController,
  TeamPickerScreen,
  TeamPickerSkeleton,
  teamPicker,
  useFirstTeamTour,
  usePickerTask,
} from '../picker';
import { hubTabsFor, openHubTab, RosterHubTabs, RosterMenu, useHubTab, useLaunchNotice } from '../team_hub';
import { NameSheet } from './name-sheet';
import styles from './roster-editor-page.module.css';
import { RosterHubPanel } from './roster-hub-panel';
import { TeamView } from './team-view';

/**
 * Renders one of three pages: the countdown, a loading or error page while there is no task, or
 * the picker with its tabs. The hooks stand above the first return, because React needs them in
 * the same order on each render.
 */
export function RosterEditorPage() {
  const t = useText();
  const { task, failedList } = usePickerTask();
  const isView = useParams().mode === 'view';
  const hub = useHub(task);
  const { type, period } = useRosterPeriod();
  // Stands in until the picker is there: the title with the number and name is built in
  // `PickerFrame` from the picker's state.
  const defaultTitle = type === 'team' ? t('yourTeam') : gameKindLabel(t, type);
  const countdown = useLaunchCountdown(period);
  useLaunchNotice(period);
  // Comes before the check of the task, so the countdown replaces the page even if the task has
  // loaded. The period selector stays, so that the user can still go to another game period.
  if (countdown)
    return (
      <PageScaffold title={defaultTitle} rows={<Periods hub={hub} />}>
        {countdown}
      </PageScaffold>
    );
  if (!task) {
    // The picker's skeleton only fits where the team will appear. In a narrow window with another
    // tab open, the plain loading state is used.
    const skeleton = hub.isTeamShown ? <TeamPickerSkeleton /> : <LoadingState />;
    return (
      <HubFrame hub={hub} title={defaultTitle}>
        {failedList ? <ErrorState message={t('playersNotLoaded')} onRetry={failedList.refresh} /> : skeleton}
      </HubFrame>
    );
  }
  // A different `keyOf(task)` makes React discard the scope and all below it, so state held there
  // doesn't carry over to the next task. While reading, only a saved team can be renamed; while
  // picking, a new one can be too, since its name just goes into the picker's state.
  return (
    <PickerScope key={keyOf(task)} task={task}>
      <SwitchPageMode />
      <PickerFrame hub={hub} canRename={!isView || Boolean(task.saved)}>
        <TeamHub hub={hub} task={task} />
      </PickerFrame>
    </PickerScope>
  );
}

/** In pixels. From this width on, the team is beside the tabs, and isn't one of them. */
const WIDE_MIN_WIDTH = 992;

/** While the task loads, the address decides whether the team is new. */
function useHub(task: PickerTask | undefined) {
  const { mode } = useParams();
  const { type, periodId } = useRosterPeriod();
  const isWide = useBreakpoint() >= WIDE_MIN_WIDTH;
  const isSaved = task ? task.saved !== undefined : mode === 'edit';
  const isOverall = periodId === OVERALL;
  // The tab that stands for the team itself, for which `TeamHub` renders no panel. A narrow window
  // has a real tab for it. In a wide one it is the players' tab while picking, and undefined while
  // reading, so that each open tab gets its panel.
  const teamTab = !isWide ? 'team' : mode === 'view' ? undefined : 'players';
  // A team that is being read never counts as new. With mode 'create' and no task yet, `isSaved`
  // is false and `isNew` true; a loaded task with a saved roster turns `isNew` off.
  const tabs = hubTabsFor({ type, isOverall, isNew: mode !== 'view' && !isSaved, teamTab });
  const tab = useHubTab(tabs);
  // With the games tab open, `isTeamShown` is false at 991 pixels and true at 992.
  return { type, isOverall, isWide, teamTab, tabs, tab, isTeamShown: isWide || tab === 'team' };
}

type Hub = ReturnType<typeof useHub>;

/** The team and the open tab: side by side in a wide window, else one at a time. */
function TeamHub({ hub, task }: { hub: Hub; task: PickerTask }) {
  const isView = useParams().mode === 'view';
  const { period } = useRosterPeriod();
  const { isWide, tab } = hub;
  const { type, slot, saved, gamePeriodId } = task;
  // The period of the address goes first, then the one stored with the saved roster. If both are
  // absent, a minimal period is built around the task's id, so that the panel and
  // `withPeriodPoints` have one to work with.
  const shownPeriod = period ??
    saved?.gamePeriod ?? { id: gamePeriodId, parentId: null, name: null, state: 'results', isCancelled: false };
  // Falsy if no tab is open or if the open tab is the team's own. Picking in a wide window with
  // the players' tab open gives no panel; with the games tab open it gives one.
  const panel = tab && tab !== hub.teamTab && (
    <RosterHubPanel
      tab={tab}
      type={type}
      slot={slot}
      period={hub.isOverall ? undefined : shownPeriod}
      roster={saved && withPeriodPoints(saved, shownPeriod)}
      hasSummary={isWide && isView}
    />
  );
  // The panel has one place at a time: inside the team's view in a wide window, or after the
  // hidden team in a narrow one.
  const sidePanel = isWide && panel;
  // The panel is a new element on each render. As a boolean it changes only when the panel opens
  // or closes, so the effect inside doesn't run again in between.
  useReturnToPlayers(Boolean(sidePanel));
  return (
    <>
      {/* Only hidden while another tab is open: the picks stay, and leaving still asks about them. */}
      <div hidden={!hub.isTeamShown}>
        {isView ? <TeamView sidePanel={sidePanel} /> : <TeamPickerScreen sidePanel={sidePanel} />}
      </div>
      {!isWide && panel}
    </>
  );
}

/** While another tab is open beside the team, choosing a place opens the players' tab. */
function useReturnToPlayers(isOtherTabOpen: boolean) {
  const picker = useScreenStore(teamPicker);
  useEffect(() => {
    if (!isOtherTabOpen) return;
    // Has to come before subscribing. The listener looks at the current value, not at what
    // changed, so a selector left visible would open the players' tab at the next change of any
    // kind.
    picker.setState({ isPlayerSelectorVisible: false });
    return picker.subscribe(({ isPlayerSelectorVisible }) => isPlayerSelectorVisible && openHubTab('players'));
  }, [isOtherTabOpen, picker]);
}

function Periods({ hub: { tabs, tab } }: { hub: Hub }) {
  const { slot, mode } = useParams();
  const rosterPeriod = useRosterPeriod();
  const { type, periodId } = rosterPeriod;
  // The season as a whole is offered for a team, but not for a lineup or while a team is being
  // created. The open tab goes along in `entry`, unless it is the first of `tabs`.
  return (
    <PeriodSelectorBar
      periods={selectablePeriods(rosterPeriod)}
      selected={periodId}
      isSlate={type === 'lineup'}
      hasOverall={type === 'team' && mode !== 'create'}
      entry={{ type, slot: Number(slot), details: tab === tabs[0] ? '' : tab }}
    />
  );
}

interface HubFrameProps {
  hub: Hub;
  title: string;
  /**
   * Left out while the task loads: the button for renaming depends on the picker's state.
   */
  actions?: ReactNode;
  children: ReactNode;
}

/** The tabs are beside the game period. On a phone, they have their own row, which scrolls away to leave the picker its height. */
function HubFrame({ hub, title, actions, children }: HubFrameProps) {
  const isView = useParams().mode === 'view';
  // This limit is separate from `WIDE_MIN_WIDTH`. At 800 pixels the tabs fit beside the game
  // period, yet the team is still one of them.
  const hasRoomForTabs = useBreakpoint() >= 576;
  const tabs = <RosterHubTabs type={hub.type} tabs={hub.tabs} selected={hub.tab} />;
  // `data-scrolls` is set only while the team is being picked in a narrow window. `|| undefined`
  // makes React omit the attribute; a plain false would be written out as the text "false", and a
  // selector for its presence would match.
  return (
    <PageScaffold
      title={title}
      actions={actions}
      rows={
        <div className={styles.rows}>
          <Periods hub={hub} />
          {hasRoomForTabs && tabs}
        </div>
      }
    >
      {!hasRoomForTabs && (
        <div className={styles.tabs} data-scrolls={(hub.isTeamShown && !isView) || undefined}>
          {tabs}
        </div>
      )}
      <div className={styles.page}>{children}</div>
    </PageScaffold>
  );
}

/** Whether the user picks their first team, and hasn't named it. */
const isUnnamedFirstTeam = ({ name, task }: TeamPickerController) =>
  task.slot === 1 && !task.saved && name === savedNameOf(task);

function PickerFrame({ hub, canRename, children }: { hub: Hub; canRename: boolean; children: ReactNode }) {
  const t = useText();
  const screen = useThisScreen();
  const name = useScreen(teamPicker, (state) => state.name);
  const isSaving = useScreen(teamPicker, (state) => state.isSaving);
  const type = useScreen(teamPicker, ({ task }) => task.type);
  const number = useScreen(teamPicker, ({ task }) => task.slot);
  const prefix = gameKindAbbreviation(t, type);
  // Turns false as soon as `NameSheet` puts another name in the picker's state, even before the
  // team is saved. The title then goes from the invitation to the prefix, number and name.
  const isFirstTeam = useScreen(teamPicker, isUnnamedFirstTeam);
  useFirstTeamTour({ isNew: useParams().mode === 'create' });
  const rename = () => showAppModal((close) => <NameSheet onDone={close} />, { sheet: true, screen });
  // The button for renaming is gone while `isSaving` is true, so the sheet can't be opened from
  // here during a save.
  return (
    <HubFrame
      hub={hub}
      title={
        isFirstTeam && canRename
          ? `${t('selectYourPrefix')}${gameKindLabel(t, type)}`
          : t('numberedPeriodWithName', { prefix, number, name })
      }
      actions={
        <>
          {canRename && !isSaving && <BarButton icon="edit" aria-label={t('renameIt')} onPress={() => void rename()} />}
          <RosterMenu type={type} hasOverview />
        </>
      }
    >
      {children}
    </HubFrame>
  );
}
