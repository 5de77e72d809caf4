// `VerificationBadge` says how far an account is with the proof of who its owner is.
import { type AccountTextKey, useAccountText } from '../../l10n';
import { LabelChip, type LabelChipProps } from '../kit/chip';
import type { IconName } from '../kit/icon';

/**
 * Apart from `label`, the fields are named like the props of `LabelChip`, because they are spread
 * onto it. A new field here would be passed on too.
 */
type Look = { label: AccountTextKey; tone: LabelChipProps['tone']; icon: IconName };

const waits: Look = { label: 'verificationWaits', tone: 'warning', icon: 'upcoming' };
/**
 * Stands for a missing status as well as for an unknown one.
 */
const needed: Look = { label: 'verificationNeeded', tone: 'info', icon: 'verified' };

const looks = new Map<string | null | undefined, Look>([
  ['submitted', waits],
  ['is_verifying', waits],
  ['rejected', { label: 'verificationRejected', tone: 'negative', icon: 'cancelled' }],
  ['verified', { label: 'verificationDone', tone: 'positive', icon: 'verified' }],
]);

export function VerificationBadge({ status }: { status: string | null | undefined }) {
  const t = useAccountText();
  // Takes `label` out, since it is a text key that has to be translated first; `tone` and `icon`
  // go to the chip unchanged.
  const { label, ...look } = looks.get(status) ?? needed;
  return <LabelChip {...look}>{t(label)}</LabelChip>;
}
