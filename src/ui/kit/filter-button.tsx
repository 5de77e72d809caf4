// `FilterButton` opens the filters of a list. A dot says that some are set.
import { useText } from '../../l10n';
import { BarButton } from './bar-button';
import styles from './filter-button.module.css';

export function FilterButton({ isActive, onPress }: { isActive: boolean; onPress: () => void }) {
  const t = useText();
  return (
    <span className={styles.filter} data-active={isActive || undefined}>
      <BarButton icon="filter" aria-label={t('filters')} onPress={onPress} />
    </span>
  );
}
