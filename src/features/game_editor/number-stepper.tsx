// `NumberStepper` is a field for a whole number, with buttons beside it. A typed number is put within its bounds on blur.
import { Button } from 'react-aria-components/Button';
import { Group } from 'react-aria-components/Group';
import { Input } from 'react-aria-components/Input';
import { NumberField } from 'react-aria-components/NumberField';
import { Icon } from '../../ui/kit/icon';
import styles from './number-stepper.module.css';

interface NumberStepperProps {
  /** What the number is, for screen readers. */
  label: string;
  value: number;
  min: number;
  max?: number;
  onChange: (value: number) => void;
}

export const NumberStepper = ({ label, value, min, max, onChange }: NumberStepperProps) => (
  <NumberField
    aria-label={label}
    value={value}
    minValue={min}
    maxValue={max}
    formatOptions={{ maximumFractionDigits: 0, useGrouping: false }}
    onChange={(number) => {
      if (!Number.isNaN(number)) onChange(number);
    }}
  >
    <Group className={styles.stepper}>
      <Button slot="decrement" className={styles.side}>
        <Icon name="remove" size={24} />
      </Button>
      <Input className={styles.input} />
      <Button slot="increment" className={styles.side}>
        <Icon name="add" size={24} />
      </Button>
    </Group>
  </NumberField>
);
