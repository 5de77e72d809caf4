// A slot in which the user has no team. The first one invites to make it, those behind it wait for their turn.
import { useSeason } from '../../foundation/scope';
import { gameKindLabel, useText } from '../../l10n';
import { Icon } from '../../ui/kit/icon';
import { RosterPitch } from '../pitch';
import { type CardPeriod, isOpen } from './card-period';
import styles from './free-slot-card.module.css';
import { openRosterEditor } from './open-roster-editor';

interface FreeSlotCardProps {
  type: 'team' | 'lineup';
  slot: number;
  /** How many slots there are. */
  count: number;
  period: CardPeriod;
  isNext: boolean;
}

export function FreeSlotCard({ type, slot, count, period, isNext }: FreeSlotCardProps) {
  const t = useText();
  const season = useSeason();
  const item = gameKindLabel(t, type);
  const canCreate = isOpen(period) && !season?.isFinished;
  if (!canCreate || !isNext)
    return (
      <p className={styles.closed}>
        <Icon name="lock" size={20} />
        {item} {slot}
      </p>
    );
  return (
    <div className={styles.card}>
      <div className={styles.pitch} aria-hidden="true">
        <RosterPitch type={type} size="small" slots={undefined} />
      </div>
      <button
        type="button"
        className={styles.invitation}
        onClick={() => void openRosterEditor(t, { type, slot, period, mode: 'create' })}
      >
        <Icon name="add" size={20} />
        {t('createItemCount', { item, current: slot, total: count })}
      </button>
      {slot === 1 && <p className={styles.purpose}>{t(type === 'team' ? 'teamPurpose' : 'lineupPurpose')}</p>}
    </div>
  );
}
