// What a list or page shows while it loads, when it is empty, or after it has failed.
import type { ReactNode } from 'react';
import { useKitText, useText } from '../../l10n';
import { Icon, type IconName } from './icon';
import { KitButton } from './kit-button';
import styles from './states.module.css';
import { VisuallyHidden } from './visually-hidden';

export { LoadingState } from './loading-state';

type EmptyStateProps = { title?: string; message?: ReactNode; icon?: IconName; action?: ReactNode };

export function EmptyState({ title, message, icon = 'empty', action }: EmptyStateProps) {
  const kit = useKitText();
  return (
    <div className={styles.state}>
      <Icon name={icon} size={56} className={styles.picture} />
      <h2 className={styles.title}>{title ?? kit('nothingToShow')}</h2>
      {message && <p className={styles.message}>{message}</p>}
      {action}
    </div>
  );
}

/** Tells screen readers that a search has found nothing. Render it all the time: some ignore a status that is added with its text. */
export function NothingFound({ when: isEmpty }: { when: boolean }) {
  const t = useText();
  return <VisuallyHidden role="status">{isEmpty && t('resultsCount', { count: 0 })}</VisuallyHidden>;
}

/** `message` says what went wrong in the user's words. */
export function ErrorState({ title, message, onRetry }: { title?: string; message?: ReactNode; onRetry?: () => void }) {
  const kit = useKitText();
  return (
    <div className={styles.state} role="alert">
      <Icon name="warning" size={56} className={styles.failed} />
      <h2 className={styles.title}>{title ?? kit('somethingWentWrong')}</h2>
      <p className={styles.message}>{message ?? kit('couldNotLoad')}</p>
      {onRetry && <KitButton kind="outlined" variant="accent" label={kit('tryAgain')} onPress={onRetry} />}
    </div>
  );
}
