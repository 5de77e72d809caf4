// The quick swap, for its page and sheet: the two lists are beside the panel as far as there is room.
import { type ReactNode, useRef } from 'react';
import type { Roster } from '../../data/reads';
import { navigate, useQuery } from '../../foundation/navigation/navigation';
import { useRefreshAtDeadline } from '../../foundation/navigation/refresh-at-deadline';
import { usePeriodOf } from '../../foundation/navigation/roster-period';
import { ScreenScope, useScreen } from '../../foundation/screen-state';
import { ListStates } from '../../foundation/season/list-states';
import { usePeriodText } from '../../foundation/season/period-text';
import { useSeason } from '../../foundation/season/scope';
import { gameKindLabel, useFormat, useText } from '../../l10n';
import { isUpcoming } from '../../shared/game-period-status';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { KitButton } from '../../ui/kit/kit-button';
import { restoreFocusIn, useFocusHandover } from '../../ui/kit/lost-focus';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { showAppModal, useThisScreen } from '../../ui/kit/overlays';
import { EmptyState, LoadingState } from '../../ui/kit/states';
import { useLaunchCountdown } from '../../ui/shell/season-notices';
import { hasPlayer, type QuickSwapPlayersListContentType, type SwapPlayers } from './quick-swap-model';
import { noPlayers, quickSwap, type TeamsRef, useSwapTeams } from './quick-swap-state';
import styles from './quick-swap-view.module.css';
import { SwapList } from './swap-list';
import { SwapPanel } from './swap-panel';

interface QuickSwapViewProps extends TeamsRef {
  /** Chosen from the start. */
  players?: SwapPlayers;
  /** Has no room for both lists, however wide the window is. */
  isSheet?: boolean;
  onDone: () => void;
  /**
   * Rendered inside the scope of the swap state, so it can read the chosen players. It is not
   * mounted while the teams load, during the countdown or once picking is closed.
   */
  children?: ReactNode;
}

/** A player who is in none of the teams can only be the replacement. */
const assignSlots = ([out, into]: SwapPlayers, teams: readonly Roster[]): SwapPlayers =>
  out && !into && !teams.some((team) => hasPlayer(team, out)) ? [null, out] : [out, into];

/**
 * Goes through the reasons not to show a swap, in order: teams loading or empty, countdown,
 * picking closed. Only then is the swap state created, because `assignSlots` needs the loaded
 * rows: a player given as `[A, null]` who is in none of them starts as `[null, A]`. The key of the
 * scope joins type and period, so a change of either mounts a new scope with newly assigned slots.
 */
export function QuickSwapView({ type, gamePeriodId, players = noPlayers, children, ...rest }: QuickSwapViewProps) {
  const teams = useSwapTeams({ type, gamePeriodId });
  // Undefined until the season is loaded, which counts as not disabled. Then the period alone
  // decides whether picking is closed.
  const isPickingDisabled = useSeason()?.isRosterPickingDisabled;
  const query = useQuery();
  // A lineup's id is passed as the slate, on top of the rest of the query. A team's id is itself
  // the period, so the query is left out and can't point to another one.
  const { periods, period } = usePeriodOf(
    type,
    type === 'lineup' ? { ...query, slate: gamePeriodId } : { period: gamePeriodId },
  );
  // The start is passed in milliseconds, or as undefined if the period isn't found or has no
  // start.
  useRefreshAtDeadline(period?.startsAt?.getTime(), periods.refresh);
  const countdown = useLaunchCountdown(period);
  return (
    <ListStates
      list={teams}
      resetKey={type + gamePeriodId}
      loading={<QuickSwapSkeleton isSheet={rest.isSheet} />}
      empty={<NoTeams type={type} period={period} />}
    >
      {(rows) =>
        countdown ? (
          countdown
        ) : isPickingDisabled || (period && !isUpcoming(period)) ? (
          <PickingClosed period={period} />
        ) : (
          <ScreenScope
            key={type + gamePeriodId}
            of={quickSwap}
            options={{ teamsRef: { type, gamePeriodId }, players: assignSlots(players, rows) }}
          >
            {children}
            <Layout {...rest} />
          </ScreenScope>
        )
      }
    </ListStates>
  );
}

/** Shown while the teams are loading, as large as the panel on a phone. */
export function QuickSwapSkeleton({ isSheet }: Pick<QuickSwapViewProps, 'isSheet'>) {
  // The same limit as in `Layout`, so the placeholder has the shape of what follows. It is dark
  // only below 768, where the dark panel will stand alone.
  const isAlone = useBreakpoint() < 768;
  return (
    <div className={styles.alone} data-sheet={isSheet || undefined} data-theme={isAlone ? 'dark' : undefined}>
      <LoadingState />
    </div>
  );
}

/**
 * Chooses one of three arrangements. At a width of 600 there is only the panel, and lists open as
 * modals; at 900 one list stands beside it; at 1300 both do, except in a sheet, which keeps to
 * one.
 */
function Layout({ isSheet, onDone }: Pick<QuickSwapViewProps, 'isSheet' | 'onDone'>) {
  const t = useText();
  const width = useBreakpoint();
  const screen = useThisScreen();
  const hasOut = useScreen(quickSwap, ({ players: [out] }) => out !== null);
  const parts = useRef<HTMLDivElement>(null);
  const titles = { ownPlayers: t('yourPlayers'), availablePlayers: t('available') };
  if (width < 768) {
    // `close` is passed as `onSelected`, which is called for a chosen player but not for a removed
    // one. So the modal stays open after a removal, and another player can be picked at once.
    const openList = (content: QuickSwapPlayersListContentType) =>
      showAppModal(
        (close) => (
          <ModalPanel title={titles[content]} padded={false}>
            <SwapList content={content} onSelected={close} />
          </ModalPanel>
        ),
        { screen },
      );
    // `onCleared` is left out here, as no list stands beside the panel to take the focus.
    return (
      <div className={styles.alone} data-sheet={isSheet || undefined}>
        <SwapPanel openList={(content) => void openList(content)} onDone={onDone} />
      </div>
    );
  }
  // The breakpoint follows the window, not the sheet, so a sheet has to be excluded explicitly.
  const isWide = width >= 1200 && !isSheet;
  // A single list follows the progress of the swap: own players until the first slot is filled,
  // then the replacements. Clearing the first slot brings the own players back, even if a
  // replacement is chosen.
  const lists = isWide
    ? (['ownPlayers', 'availablePlayers'] as const)
    : ([hasOut ? 'availablePlayers' : 'ownPlayers'] as const);
  // Relies on the lists being the first children of the container, in slot order, with the panel
  // last. At 1300, clearing slot 1 goes to child 1, the replacements; at 900, child 1 is the
  // panel, so child 0 is used for both slots. The panel clears the slot synchronously before it
  // calls this, so a list that changes with it is already in place.
  const goToList = (index: 0 | 1, options: FocusOptions) =>
    restoreFocusIn(parts.current?.children[isWide ? index : 0], options);
  return (
    <div ref={parts} className={styles.beside} data-sheet={isSheet || undefined}>
      {lists.map((content) => (
        <Card key={content} title={titles[content]}>
          <SwapList content={content} />
        </Card>
      ))}
      <div className={styles.panel}>
        <SwapPanel onCleared={goToList} onDone={onDone} />
      </div>
    </div>
  );
}

const Card = ({ title, children }: { title: string; children: ReactNode }) => (
  <section ref={useFocusHandover<HTMLElement>()} className={styles.list}>
    <h2 className={styles.title}>{title}</h2>
    {children}
  </section>
);

type PeriodProps = Pick<ReturnType<typeof usePeriodOf>, 'period'>;

/** Why no team can be changed now. */
function PickingClosed({ period }: PeriodProps) {
  const t = useText();
  const periodText = usePeriodText();
  const season = useSeason();
  // This view is shown either because picking is disabled or because the period is no longer
  // upcoming. If it isn't disabled, the deadline must be the reason; if both hold, the season's
  // reason is shown.
  if (!season?.isRosterPickingDisabled)
    return <EmptyState icon="lock" title={t('deadlinePassed')} message={periodText('deadlinePassedMessage', period)} />;
  return season.isLocked ? (
    <EmptyState icon="lock" title={t('pickingAfterQualifying')} message={t('pickingAfterQualifyingMessage')} />
  ) : (
    <EmptyState icon="lock" title={t('pickingDisabled')} message={t('pickingDisabledMessage')} />
  );
}

function NoTeams({ type, period }: Pick<TeamsRef, 'type'> & PeriodProps) {
  const t = useText();
  const periodText = usePeriodText();
  const { formatNoun } = useFormat();
  const season = useSeason();
  const item = gameKindLabel(t, type);
  // The button waits for the season, though the message is shown without it. It leads to the page
  // `teams` or `lineups`, formed from the type.
  return (
    <EmptyState
      icon="teams"
      title={periodText('noTeamHere', period, formatNoun(item))}
      action={season && <KitButton label={`${t('createPrefix')}${item}`} onPress={() => void navigate(`${type}s`)} />}
    />
  );
}
