// `ChoiceCards` is a radio group of large cards, each with a title, an explanation and a mark.
import { type ReactNode, useId } from 'react';
import { RadioMark } from '../../ui/kit/radio-mark';
import styles from './choice-card.module.css';

interface ChoiceCard<Value extends string> {
  value: Value;
  title: ReactNode;
  detail?: ReactNode;
  /** Stands before the words: a badge or a flag. */
  leading?: ReactNode;
  /** Replaces the mark, for a choice that isn't available. */
  trailing?: ReactNode;
  /** A button that shows more about the choice, without selecting it. */
  action?: ReactNode;
  enabled?: boolean;
}

interface ChoiceCardsProps<Value extends string> {
  /** What the choice is about, for screen readers. */
  label: string;
  choices: readonly ChoiceCard<Value>[];
  selected: Value | undefined;
  onSelect: (value: Value) => void;
}

export function ChoiceCards<Value extends string>({ label, choices, selected, onSelect }: ChoiceCardsProps<Value>) {
  const name = useId();
  return (
    <div role="radiogroup" aria-label={label} className={styles.cards}>
      {choices.map(({ value, title, detail, leading, trailing, action, enabled = true }) => (
        <div key={value} className={styles.card}>
          <label className={styles.choice}>
            <input
              type="radio"
              name={name}
              className={styles.input}
              checked={value === selected}
              disabled={!enabled}
              onChange={() => onSelect(value)}
            />
            {leading}
            <span className={styles.words}>
              <span className={styles.title}>{title}</span>
              {detail && <span className={styles.detail}>{detail}</span>}
            </span>
            {trailing ?? <RadioMark selected={value === selected} enabled={enabled} />}
          </label>
          {action && <div className={styles.action}>{action}</div>}
        </div>
      ))}
    </div>
  );
}
