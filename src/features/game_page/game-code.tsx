// The code with which friends find a game. A tap copies it.
import { useEffect, useState } from 'react';
import { useKitText, useText } from '../../l10n';
import { Icon } from '../../ui/kit/icon';
import { KitButton } from '../../ui/kit/kit-button';
import { showSnackMessage } from '../../ui/kit/snacks';
import styles from './game-code.module.css';

/**
 * How long the box shows that the code was copied before it offers copying again.
 */
const COPIED_MS = 2000;

/**
 * `isCopied` drives the label, the icon and the selected look together, so they switch and revert
 * as one.
 */
export function GameCodeCopyBox({ code }: { code: string }) {
  const t = useText();
  const kit = useKitText();
  const [isCopied, setCopied] = useState(false);
  // The cleanup stops the timer when the box is removed. A second tap at 1.5 s sets the same
  // state, so the effect doesn't run again and the box still reverts 2 s after the first.
  useEffect(() => {
    if (!isCopied) return undefined;
    const timer = setTimeout(() => setCopied(false), COPIED_MS);
    return () => clearTimeout(timer);
  }, [isCopied]);
  // Success is shown in the box itself, failure as a snack. Both outcomes are handled here, so
  // `onPress` can ignore the promise.
  const copy = () =>
    navigator.clipboard.writeText(code).then(
      () => setCopied(true),
      () => showSnackMessage(kit('somethingWentWrong'), 'failure'),
    );
  return (
    <KitButton
      kind="outlined"
      variant="dark"
      size="custom"
      className={styles.box}
      selected={isCopied || undefined}
      label={code}
      onPress={() => void copy()}
    >
      <span className={styles.words}>
        <span className={styles.label}>{t(isCopied ? 'copied' : 'gameCode')}</span>
        <b>{code}</b>
      </span>
      <Icon name={isCopied ? 'check' : 'copy'} size={18} label={t('copy')} />
    </KitButton>
  );
}
