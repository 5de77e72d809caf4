// Who a player is, what he costs and why he scored. The card at its head scrolls away, its tabs stay.
import type { ReactNode } from 'react';
import { useText } from '../../l10n';
import { playerName } from '../../shared/players';
import { Icon } from '../../ui/kit/icon';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { useCloseOverlay } from '../../ui/kit/overlays';
import { Tabs } from '../../ui/kit/tabs';
import { PlayerHeaderCard } from './player-header-card';
import styles from './player-modal.module.css';
import { PlayerProfileTab } from './player-profile-tab';
import type { ShownPlayer } from './show-player-modal';

interface PlayerModalProps {
  player: ShownPlayer;
  kind?: string;
  gamePeriodId?: string;
  footer?: ReactNode;
}

export function PlayerModal({ player, kind, footer }: PlayerModalProps) {
  const t = useText();
  const close = useCloseOverlay();
  return (
    <ModalPanel className={styles.modal} width={480} height={720} fullScreen={false} padded={false} footer={footer}>
      <div className={styles.corner}>
        <button type="button" className={styles.close} aria-label={t('close')} onClick={close}>
          <Icon name="close" size={28} />
        </button>
      </div>
      <PlayerHeaderCard player={player} />
      <Tabs
        className={styles.tabs}
        label={playerName(player)}
        tabs={[{ id: 'profile', label: t('profile'), content: <PlayerProfileTab player={player} kind={kind} /> }]}
      />
    </ModalPanel>
  );
}
