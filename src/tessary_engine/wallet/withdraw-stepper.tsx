// How far a withdrawal is. The steps before the current one lead back.
import { type AccountTextKey, useAccountText } from '../../l10n';
import type { Step } from './use-withdrawal';
import styles from './withdraw-stepper.module.css';

const labels: [Step, AccountTextKey][] = [
  [1, 'amountStep'],
  [2, 'paymentStep'],
  [3, 'verificationStep'],
];

export function WithdrawStepper({ step, onStep }: { step: Step; onStep: (step: 1 | 2) => void }) {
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
        const isBefore = number < step && number !== 3;
        return (
          <li key={number} data-state={isBefore ? 'done' : number === step ? 'current' : undefined}>
            {isBefore ? (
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
