// `StatusBadge` says how far the account's verification is.
import { type AccountTextKey, useAccountText } from '../../l10n';
import { Icon, type IconName } from '../kit/icon';
import styles from './status-badge.module.css';

interface Look {
  label: AccountTextKey;
  icon: IconName;
  tone: 'waiting' | 'rejected' | 'done' | 'plain';
}

/**
 * One look for two statuses: the user sees no difference between a submitted proof and one that is
 * being checked.
 */
const waiting: Look = { label: 'waitingVerification', icon: 'upcoming', tone: 'waiting' };

/**
 * The key type admits null and undefined so that `get` takes the status as it comes. Neither has
 * an entry.
 */
const looks = new Map<string | null | undefined, Look>([
  ['submitted', waiting],
  ['is_verifying', waiting],
  ['rejected', { label: 'verificationRejected', icon: 'warning', tone: 'rejected' }],
  ['verified', { label: 'verified', icon: 'verified', tone: 'done' }],
]);
/**
 * The fallback for null, undefined and any status that the map doesn't know.
 */
const unverified: Look = { label: 'getVerified', icon: 'verified', tone: 'plain' };

export function StatusBadge({ status }: { status: string | null | undefined }) {
  const t = useAccountText();
  const { label, icon, tone } = looks.get(status) ?? unverified;
  // Every status but "verified" gets a chevron at the end, including an unknown one.
  return (
    <span className={styles.badge} data-tone={tone}>
      <Icon name={icon} size={18} />
      {t(label)}
      {status !== 'verified' && <Icon name="chevronRight" size={18} />}
    </span>
  );
}
