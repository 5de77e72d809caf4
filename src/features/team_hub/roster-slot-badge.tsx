// `RosterSlotBadge` names one of the user's teams by its kind and number: "TE1", "LI2".
import { gameKindAbbreviation, useText } from '../../l10n';
import styles from './roster-slot-badge.module.css';

export const RosterSlotBadge = ({ type, slot }: { type: string; slot: number }) => (
  <span className={styles.badge}>
    {gameKindAbbreviation(useText(), type)}
    {slot}
  </span>
);
