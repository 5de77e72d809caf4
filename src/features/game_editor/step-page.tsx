// The page of the current step, with a note about what can't be changed later.
import { type FormEvent, type TouchEvent, useLayoutEffect, useRef } from 'react';
import { InfoBox } from '../../ui/kit/info-box';
import { useEditor } from './editor';
import styles from './step-page.module.css';
import { type EditorStep, lockText, stepById } from './steps';
import { useWords } from './words';

interface StepPageProps {
  /** Enter, or "done" on a phone's keyboard. */
  onSubmit: () => void;
  /** A swipe to the next step (1) or to the previous one (-1). */
  onSwipe: (direction: 1 | -1) => void;
}

export function StepPage({ onSubmit, onSwipe }: StepPageProps) {
  const { t } = useWords();
  const { draft, plan, isSaving, refusal } = useEditor();
  const step = stepById(draft.step);
  const heading = useRef<HTMLHeadingElement>(null);
  const isFirst = draft.visited.length === 1;
  // Focuses the heading, so that screen readers announce the step. A field in the step may take the focus after that.
  useLayoutEffect(() => {
    if (isFirst) return;
    scrollTo(0, 0);
    heading.current?.focus({ preventScroll: true });
  }, [isFirst]);
  const submit = (event: FormEvent) => {
    event.preventDefault();
    onSubmit();
  };
  const note = step.subject && <LockNote step={step} />;
  const isRefused = refusal?.step === step.id && step.id !== 'settings';
  return (
    <form className={styles.step} onSubmit={submit} inert={isSaving} {...useSwipe(onSwipe)}>
      <h2 ref={heading} className={styles.title} tabIndex={-1}>
        {t(step.title)}
      </h2>
      {isRefused && <InfoBox tone="negative">{refusal.message}</InfoBox>}
      {plan.areRulesLocked && !isRefused && note}
      <step.Page />
      {!plan.areRulesLocked && note}
    </form>
  );
}

function LockNote({ step }: { step: EditorStep }) {
  const { t } = useWords();
  const { plan } = useEditor();
  const text = lockText(step, plan, t);
  return plan.areRulesLocked ? <InfoBox>{text}</InfoBox> : <p className={styles.note}>{text}</p>;
}

/** In pixels: a shorter one may be a shaky tap. */
const MIN_SWIPE = 60;

/** Detects horizontal swipes, except on a slider or in a field. */
function useSwipe(onSwipe: (direction: 1 | -1) => void) {
  const start = useRef<{ x: number; y: number }>(undefined);
  return {
    onTouchStart: ({ touches, target }: TouchEvent) => {
      const touch = touches[0];
      const canSwipe = touch && !(target as Element).closest('[role="group"], input[type="text"]');
      start.current = canSwipe ? { x: touch.clientX, y: touch.clientY } : undefined;
    },
    onTouchEnd: ({ changedTouches }: TouchEvent) => {
      const touch = changedTouches[0];
      if (!touch || !start.current) return;
      const [x, y] = [touch.clientX - start.current.x, touch.clientY - start.current.y];
      if (Math.abs(x) > MIN_SWIPE && Math.abs(x) > 2 * Math.abs(y)) onSwipe(x < 0 ? 1 : -1);
    },
  };
}
