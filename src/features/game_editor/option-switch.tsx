// `OptionSwitch` is a `SegmentedSwitch` that selects a value instead of an index.
import { SegmentedSwitch } from '../../ui/kit/segmented-switch';
import styles from './option-switch.module.css';

interface OptionSwitchProps<Value> {
  /** What the choice is about, for screen readers. */
  label: string;
  options: readonly (readonly [value: Value, label: string])[];
  selected: Value;
  onSelect: (value: Value) => void;
  enabled?: boolean;
  canSelect?: (value: Value) => boolean;
}

export const OptionSwitch = <Value,>({
  label,
  options,
  selected,
  onSelect,
  enabled = true,
  canSelect = () => true,
}: OptionSwitchProps<Value>) => (
  <SegmentedSwitch
    label={label}
    labels={options.map(([, name]) => name)}
    selected={options.findIndex(([value]) => value === selected)}
    onTap={(index) => {
      const option = options[index];
      if (option) onSelect(option[0]);
    }}
    enabled={options.map(([value]) => enabled && canSelect(value))}
    className={styles.switch}
  />
);
