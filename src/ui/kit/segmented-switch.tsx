// `SegmentedSwitch` changes between a few short views of the same thing.
import { useId, useState } from 'react';
import { classNames } from './class-names';
import styles from './segmented-switch.module.css';

type SegmentedSwitchProps = {
  /** What the choice is about, for screen readers. */
  label: string;
  labels: readonly string[];
  /** The chosen index. When left out, the switch keeps its own and begins with 0. */
  selected?: number;
  onTap?: (index: number) => void;
  /** A list has one value for each label. */
  enabled?: boolean | readonly boolean[];
  className?: string;
};

export function SegmentedSwitch({ label, labels, selected, onTap, enabled = true, className }: SegmentedSwitchProps) {
  const name = useId();
  const [ownIndex, setOwnIndex] = useState(0);
  const tap = (index: number) => {
    setOwnIndex(index);
    onTap?.(index);
  };
  return (
    <div role="radiogroup" className={classNames(styles.switch, className)} aria-label={label}>
      <div className={styles.track}>
        {labels.map((text, index) => (
          <label key={text} className={styles.segment}>
            <input
              type="radio"
              name={name}
              className={styles.input}
              checked={index === (selected ?? ownIndex)}
              disabled={!(typeof enabled === 'boolean' ? enabled : enabled[index])}
              onChange={() => tap(index)}
            />
            {text}
          </label>
        ))}
      </div>
    </div>
  );
}
