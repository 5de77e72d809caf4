// `DeadlineCountdown` counts down to a deadline in days, hours, minutes and seconds.
import { useEffect, useEffectEvent, useState } from 'react';
import { useKitText } from '../../l10n';
import { countdownParts, twoDigits } from '../../shared/times';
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

const units = ['days', 'hours', 'minutes', 'seconds'] as const;

type DeadlineCountdownProps = {
  target: Date;
  /** Called once, up to a second before the deadline; at once when it has passed. */
  onFinished?: () => void;
};

export function DeadlineCountdown({ target, onFinished }: DeadlineCountdownProps) {
  const kit = useKitText();
  const parts = countdownParts(useCountdown(target, onFinished));
  return (
    <div role="timer">
      <dl className={styles.countdown}>
        {units.map((unit) => (
          <div key={unit} className={styles.unit}>
            <dt className={styles.label}>{kit(unit)}</dt>
            <dd className={styles.value}>{twoDigits(parts[unit])}</dd>
          </div>
        ))}
      </dl>
    </div>
  );
}
