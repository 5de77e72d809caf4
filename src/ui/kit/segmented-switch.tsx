// `SegmentedSwitch` changes between a few short views of the same thing.
import { useState } from 'react';
import { ToggleButton } from 'react-aria-components/ToggleButton';
import { ToggleButtonGroup } from 'react-aria-components/ToggleButtonGroup';
import { classNames } from './class-names';
import styles from './segmented-switch.module.css';

type SegmentedSwitchProps = {
  /** What the choice is about, for who doesn't see it. */
  label: string;
  labels: readonly string[];
  /** The chosen index; the switch keeps its own, from 0, when left out. */
  selected?: number;
  onTap?: (index: number) => void;
  className?: string;
};

export function SegmentedSwitch({ label, labels, selected, onTap, className }: SegmentedSwitchProps) {
  const [own, setOwn] = useState(0);
  const tap = (index: number) => {
    setOwn(index);
    onTap?.(index);
  };
  return (
    <ToggleButtonGroup
      className={classNames(styles.track, className)}
      aria-label={label}
      selectionMode="single"
      disallowEmptySelection
      selectedKeys={[selected ?? own]}
      onSelectionChange={([index]) => tap(Number(index))}
    >
      {labels.map((text, index) => (
        <ToggleButton key={text} id={index} className={styles.segment}>
          {text}
        </ToggleButton>
      ))}
    </ToggleButtonGroup>
  );
}
