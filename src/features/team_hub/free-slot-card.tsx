// A slot without a team: it links to a new one, or is locked.
import { entryEditor } from '../../foundation/navigation/destinations';
import { useSeason } from '../../foundation/season/scope';
import { gameKindLabel, useText } from '../../l10n';
import { Icon } from '../../ui/kit/icon';
import { DestinationLink } from '../../ui/shell/page-link';
import { RosterPitch } from '../pitch';
import { type CardPeriod, isOpen } from './card-period';
import styles from './free-slot-card.module.css';
import { openRosterEditor } from './open-roster-editor';

interface FreeSlotCardProps {
  type: 'team' | 'lineup';
  slot: number;
  slotCount: number;
  period: CardPeriod;
  /**
   * Decided by the caller. If slot 3 is marked as the next one, slots 4 and 5 show a lock, so
   * teams fill the slots in order.
   */
  isNext: boolean;
}

export function FreeSlotCard({ type, slot, slotCount, period, isNext }: FreeSlotCardProps) {
  const t = useText();
  const season = useSeason();
  const item = gameKindLabel(t, type);
  // Without a season, `isFinished` is undefined and the period alone decides.
  const canCreate = isOpen(period) && !season?.isFinished;
  // Both conditions must hold for the link: an open period doesn't unlock a later slot, and the
  // next slot stays locked in a closed period.
  if (!canCreate || !isNext)
    return (
      <p className={styles.closed}>
        <Icon name="lock" size={20} />
        {item} {slot}
      </p>
    );
  // The empty pitch is decoration, hidden from screen readers. The link needs `onFollow` as well
  // as `to`, because `openRosterEditor` may show a dialog instead of the page.
  return (
    <div className={styles.card}>
      <div className={styles.pitch} aria-hidden="true">
        <RosterPitch type={type} size="small" slots={undefined} />
      </div>
      <DestinationLink
        to={entryEditor(type, slot, { period, mode: 'create' })}
        onFollow={() => void openRosterEditor(t, { type, slot, period, mode: 'create' })}
        className={styles.create}
      >
        <Icon name="add" size={20} />
        {t('createItemCount', { item, current: slot, total: slotCount })}
      </DestinationLink>
      {slot === 1 && <p className={styles.purpose}>{t(type === 'team' ? 'teamPurpose' : 'lineupPurpose')}</p>}
    </div>
  );
}
