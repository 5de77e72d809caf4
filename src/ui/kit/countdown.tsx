// `DeadlineCountdown` counts down to a deadline in days, hours, minutes and seconds.
import { useEffect, useEffectEvent, useState } from 'react';
import { type KitTextKey, useKitText } from '../../l10n';
import styles from './countdown.module.css';
import { remainingUntil, watchCountdown } from './countdown-clock';

/** Returns the milliseconds left; 0 once the countdown is over. */
function useCountdown(target: Date, onFinished?: () => void): number {
  const time = target.getTime();
  const [remaining, setRemaining] = useState(() => remainingUntil(time));
  const finish = useEffectEvent(() => onFinished?.());
  useEffect(() => {
    const stop = watchCountdown(time, (left) => {
      setRemaining(left);
      if (left) return;
      queueMicrotask(() => stop());
      finish();
    });
    return stop;
  }, [time]);
  return remaining;
}

const units: readonly (readonly [label: KitTextKey, seconds: number, modulus: number])[] = [
  ['days', 86_400, Number.POSITIVE_INFINITY],
  ['hours', 3_600, 24],
  ['minutes', 60, 60],
  ['seconds', 1, 60],
];

type DeadlineCountdownProps = {
  target: Date;
  /** Called once, up to a second before the deadline; at once when it has passed. */
  onFinished?: () => void;
};

export function DeadlineCountdown({ target, onFinished }: DeadlineCountdownProps) {
  const kit = useKitText();
  const remaining = useCountdown(target, onFinished);
  return (
    <div role="timer">
      <dl className={styles.countdown}>
        {units.map(([label, seconds, modulus]) => (
          <div key={label} className={styles.unit}>
            <dt className={styles.label}>{kit(label)}</dt>
            <dd className={styles.value}>
              {String(Math.floor(remaining / 1000 / seconds) % modulus).padStart(2, '0')}
            </dd>
          </div>
        ))}
      </dl>
    </div>
  );
}
