// `StepCard` is the content of each page of getting verified: a card with a bar of all steps, and a title.
import { type ReactNode, useEffect, useRef } from 'react';
import { useAccountText } from '../../l10n';
import { useDoubleTapGuard } from '../../ui/kit/double-tap';
import { Icon } from '../../ui/kit/icon';
import { Panel } from '../../ui/kit/panel';
import type { ParentPage } from '../../ui/shell/app-bar';
import { PageLink } from '../../ui/shell/page-link';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import styles from './step-card.module.css';
import { type Step, stepAt, steps } from './steps';

interface StepCardProps {
  /** From 1, and 0 before the first step. Undefined after the last one, which hides the bar. */
  step?: number;
  /** Default: the title of the step. */
  title?: string;
  children: ReactNode;
}

export function StepCard({ step, title, children }: StepCardProps) {
  const t = useAccountText();
  const currentStep = stepAt(step ?? 0);
  const heading = title ?? (currentStep && t(currentStep.title));
  useDoubleTapGuard(heading);
  const words = useRef<HTMLHeadingElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: all steps share the h1, so each new one moves the focus to its own title
  useEffect(() => {
    if (document.activeElement?.matches('h1')) words.current?.focus({ preventScroll: true });
  }, [heading]);
  return (
    <PageScaffold
      title={t('getVerified')}
      documentTitle={heading}
      parent={step ? parentOf(step) : { to: 'zk/settings' }}
    >
      <Panel className={styles.card}>
        {step !== undefined && <StepsBar current={step} />}
        <div className={styles.content} data-result={step === undefined || undefined}>
          {heading && (
            <h2 ref={words} tabIndex={-1} className={styles.title}>
              {heading}
            </h2>
          )}
          {children}
        </div>
      </Panel>
    </PageScaffold>
  );
}

const parentOf = (step: number): ParentPage => stepAt(step - 1) ?? { to: 'zk/get-verified' };

/** Only the steps before the current one are links. */
function StepsBar({ current }: { current: number }) {
  return (
    <ol className={styles.steps} id="get-verified-steps">
      {steps.map((step, index) => {
        const number = index + 1;
        const state = number < current ? 'done' : number === current ? 'current' : 'ahead';
        return (
          <li key={step.label} className={styles.step} data-state={state} aria-current={state === 'current' && 'step'}>
            {state === 'done' ? (
              <PageLink to={step.to} target={step.target} className={styles.mark}>
                <Mark step={step}>
                  <Icon name="check" size={16} />
                </Mark>
              </PageLink>
            ) : (
              <span className={styles.mark}>
                <Mark step={step}>{number}</Mark>
              </span>
            )}
          </li>
        );
      })}
    </ol>
  );
}

function Mark({ step, children }: { step: Step; children: ReactNode }) {
  const t = useAccountText();
  return (
    <>
      <span className={styles.circle}>{children}</span>
      <span className={styles.label}>{t(step.label)}</span>
    </>
  );
}
