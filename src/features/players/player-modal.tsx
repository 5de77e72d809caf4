// Who a player is, what he costs and why he scored. The card at the top scrolls away, the tabs stay visible.
import { memo, type ReactNode, useDeferredValue, useMemo, useRef } from 'react';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import type { ShownRoster } from '../../foundation/season/shown-roster';
import { useModel, useStore } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import { playerName } from '../../shared/players';
import { pointsOf } from '../../shared/scoring';
import { Icon } from '../../ui/kit/icon';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { useCloseOverlay } from '../../ui/kit/overlays';
import { Tabs } from '../../ui/kit/tabs';
import { PlayerFollowToggle } from './player-follow-toggle';
import { PlayerHeaderCard } from './player-header-card';
import styles from './player-modal.module.css';
import { PlayerPointsTab } from './player-points-tab';
import { PlayerProfileTab } from './player-profile-tab';
import { isLineupKind } from './roster-kind';
import type { ShownPlayer } from './shown-player';

interface PlayerModalProps {
  player: ShownPlayer;
  kind?: string;
  gamePeriodId?: string;
  roster?: ShownRoster;
  footer?: ReactNode;
}

export function PlayerModal({ player: listedPlayer, footer, ...tabsProps }: PlayerModalProps) {
  const { kind, gamePeriodId } = tabsProps;
  const player = useLatestPlayer(listedPlayer, isLineupKind(kind), gamePeriodId);
  const t = useText();
  const close = useCloseOverlay();
  return (
    <ModalPanel className={styles.modal} width={480} height={720} fullScreen={false} padded={false} footer={footer}>
      <div className={styles.corner}>
        <PlayerFollowToggle player={player} size={28} className={styles.star} />
        <button type="button" className={styles.close} aria-label={t('close')} onClick={close}>
          <Icon name="close" size={28} />
        </button>
      </div>
      <PlayerHeaderCard player={player} kind={kind} />
      <PlayerTabs player={player} {...tabsProps} />
    </ModalPanel>
  );
}

const PlayerTabs = memo(function PlayerTabs({ player, kind, ...pointsProps }: Omit<PlayerModalProps, 'footer'>) {
  const t = useText();
  /** The card appears at once, the tabs follow. */
  const hasTabs = useDeferredValue(true, false);
  const tabs = useRef<HTMLDivElement>(null);
  /** After the user has scrolled down one tab, the next one starts at its top. */
  const scrollToTabTop = () => {
    const scroller = tabs.current?.parentElement;
    const hiddenHeight =
      (scroller?.getBoundingClientRect().top ?? 0) - (tabs.current?.getBoundingClientRect().top ?? 0);
    if (hiddenHeight > 0) scroller?.scrollBy(0, -hiddenHeight);
  };
  return (
    <div ref={tabs}>
      {hasTabs && (
        <Tabs
          staysInSight
          className={styles.tabs}
          label={playerName(player)}
          onChange={scrollToTabTop}
          tabs={[
            { id: 'profile', label: t('profile'), content: <PlayerProfileTab player={player} kind={kind} /> },
            {
              id: 'points',
              label: t('points'),
              content: <PlayerPointsTab player={player} {...pointsProps} />,
            },
          ]}
        />
      )}
    </div>
  );
});

/**
 * Begins with the data of the row, which may be old, and goes on to the latest. For a lineup, only the price and the points are renewed:
 * its day has prices and data of its own. During a race, the points are those of the events, since the list of players is behind.
 */
function useLatestPlayer(player: ShownPlayer, isOfLineup: boolean, gamePeriodId: string | undefined): ShownPlayer {
  const scope = useSeasonScope();
  const isRacing = useSeason()?.isLocked;
  const playerArgs = scope && { ...scope, playerIds: [player.id] };
  const { model } = useModel('pickablePlayers', playerArgs);
  const { model: playerOfDay } = useModel(
    'pickablePlayers',
    isOfLineup && gamePeriodId ? playerArgs && { ...playerArgs, gamePeriodId } : undefined,
  );
  const events = useStore('playerEvents', scope && isRacing ? { ...scope, playerId: player.id } : undefined);
  const seasonScore = events.isFetched ? pointsOf(events.rows) : model?.seasonScore;
  return useMemo(() => {
    if (!model || seasonScore === undefined) return player;
    return { ...(isOfLineup ? { ...player, price: playerOfDay?.price ?? player.price } : model), seasonScore };
  }, [player, model, playerOfDay, seasonScore, isOfLineup]);
}
