// `RadioMark` is the ring of a radio button, filled when it is selected.
import styles from './radio-mark.module.css';

interface RadioMarkProps {
  selected: boolean;
  enabled?: boolean;
  invalid?: boolean;
}

export const RadioMark = ({ selected, enabled = true, invalid = false }: RadioMarkProps) => (
  <span
    className={styles.mark}
    data-selected={selected || undefined}
    data-disabled={!enabled || undefined}
    data-invalid={invalid || undefined}
  />
);
