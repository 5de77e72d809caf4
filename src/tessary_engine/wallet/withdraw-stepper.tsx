// How far a withdrawal is. The steps before the current one lead back.
import { type AccountTextKey, useAccountText } from '../../l10n';
import type { Step } from './use-withdrawal';
import styles from './withdraw-stepper.module.css';

/**
 * Shows the three steps in order and marks each as done, current or still ahead by comparing its
 * number with the current step. A done step is a button only while the withdrawal lets the user go
 * back, otherwise plain text.
 */
const labels: [Step, AccountTextKey][] = [
  [1, 'amountStep'],
  [2, 'paymentStep'],
  [3, 'verificationStep'],
];

interface WithdrawStepperProps {
  step: Step;
  /** Absent while no step leads back. */
  onStep: ((step: 1 | 2) => void) | undefined;
}

export function WithdrawStepper({ step, onStep }: WithdrawStepperProps) {
  const t = useAccountText();
  return (
    <ol className={styles.steps}>
      {labels.map(([number, label]) => {
        const content = (
          <>
            <span className={styles.label}>{t(label)}</span>
            <span className={styles.number}>{number}</span>
          </>
        );
        // At step 3 this holds for 1 and 2, at step 1 for none. The test against 3 never changes
        // the result, as no step is higher, but it narrows the number to 1 or 2, which onStep
        // requires.
        const isBefore = number < step && number !== 3;
        return (
          <li key={number} data-state={isBefore ? 'done' : number === step ? 'current' : undefined}>
            {isBefore && onStep ? (
              <button type="button" className={styles.step} onClick={() => onStep(number)}>
                {content}
              </button>
            ) : (
              <span className={styles.step} aria-current={number === step ? 'step' : undefined}>
                {content}
              </span>
            )}
          </li>
        );
      })}
    </ol>
  );
}
