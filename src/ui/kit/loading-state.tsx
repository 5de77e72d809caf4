/*
 * Shows a spinner in a status region that has words in either case: the label, or a visually
 * hidden text if the label is missing or empty.
 */
import { useKitText } from '../../l10n';
import { Spinner } from './spinner';
import styles from './states.module.css';
import { VisuallyHidden } from './visually-hidden';

export function LoadingState({ label }: { label?: string }) {
  const kit = useKitText();
  return (
    <div className={styles.state} role="status">
      <Spinner size={32} />
      {label ? <p className={styles.message}>{label}</p> : <VisuallyHidden>{kit('loading')}</VisuallyHidden>}
    </div>
  );
}
