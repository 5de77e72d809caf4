import { useKitText } from '../../l10n';
import { Spinner } from './spinner';
import styles from './states.module.css';

export function LoadingState({ label }: { label?: string }) {
  const kit = useKitText();
  return (
    <div className={styles.state} role="status">
      <Spinner size={32} />
      <p className={label ? styles.message : styles.unseen}>{label ?? kit('loading')}</p>
    </div>
  );
}
