// All steps with what has been chosen in them.
import type { ReactNode } from 'react';
import { classNames } from '../../ui/kit/class-names';
import { Icon } from '../../ui/kit/icon';
import { RowTarget, rowWithTarget } from '../../ui/kit/row-target';
import { useEditor } from './editor';
import { missingIn } from './plan';
import { type EditorStep, stepsOf } from './steps';
import styles from './steps-panel.module.css';
import { useWords } from './words';

/**
 * Lists the steps as rows that show their choices and open them when pressed. `StepsPanel` frames
 * the list with a heading and a footer, while the summary sheet uses `StepList` alone. A row reads
 * the draft and the plan from the editor itself, so only its step and these two options are passed
 * down.
 */
interface StepListProps {
  /** Lets the user open the current step, too. */
  isReview?: boolean;
  /**
   * Runs after a row has opened its step, without an argument: the summary sheet passes its close
   * function, which then doesn't resolve to true as "Create" does.
   */
  onChosen?: () => void;
}

export function StepsPanel({ title, footer, className }: { title: string; footer: ReactNode; className?: string }) {
  return (
    <aside className={classNames(styles.panel, className)}>
      <h2 className={styles.heading}>{title}</h2>
      <StepList />
      <div className={styles.footer}>{footer}</div>
    </aside>
  );
}

export function StepList({ isReview = false, onChosen }: StepListProps) {
  const { plan } = useEditor();
  return (
    <ol className={styles.steps}>
      {stepsOf(plan).map((step) => (
        <StepRow key={step.id} step={step} isReview={isReview} onChosen={onChosen} />
      ))}
    </ol>
  );
}

function StepRow({ step, isReview, onChosen }: StepListProps & { step: EditorStep }) {
  const words = useWords();
  const { draft, plan, isSaving, change } = useEditor();
  // False for all rows of a review, so the step behind the sheet gets a press handler and an icon
  // like the others.
  const isCurrent = !isReview && step.id === draft.step;
  const isSkipped = step.isSkipped?.(plan) ?? false;
  // A lock doesn't keep a step from being opened: only a skipped one loses its press handler for
  // that. With locked rules, "period" shows a lock but opens, while "settings" has no `subject`
  // and keeps the edit icon.
  const isLocked = isSkipped || (plan.areRulesLocked && step.subject !== undefined);
  const open = () => {
    change({ do: 'open', step: step.id });
    onChosen?.();
  };
  return (
    <li className={classNames(styles.step, rowWithTarget)} data-current={isCurrent || undefined}>
      <div className={styles.words}>
        <h3 className={styles.title}>
          <RowTarget enabled={!isSaving} onPress={isCurrent || isSkipped ? undefined : open}>
            {words.t(step.title)}
          </RowTarget>
        </h3>
        {missingIn(plan, step.id) ? (
          <p className={styles.missing}>{words.t('notSelected')}</p>
        ) : (
          <dl className={styles.lines}>
            {step.summary(plan, words).map(([label, value]) => (
              <div key={label} className={styles.line}>
                <dt>{label}:</dt>
                <dd>{value}</dd>
              </div>
            ))}
          </dl>
        )}
      </div>
      {(isLocked || !isCurrent) && (
        <Icon name={isLocked ? 'lock' : 'edit'} size={20} className={isLocked ? styles.locked : styles.edit} />
      )}
    </li>
  );
}
