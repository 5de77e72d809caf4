// How far the game has been set up, a dot for each step.
import { Icon } from '../../ui/kit/icon';
import { useEditor } from './editor';
import styles from './step-dots.module.css';
import { stepsOf } from './steps';

/**
 * Draws the steps that apply to the plan, with a lock in place of the dot for a skipped one. `||
 * undefined` omits an attribute, as React would write `false` out as "false" and `[data-current]`
 * would still match.
 */
export function StepDots() {
  const { draft, plan } = useEditor();
  return (
    <div className={styles.dots} aria-hidden="true">
      {stepsOf(plan).map(({ id, isSkipped }) =>
        isSkipped?.(plan) ? (
          <Icon key={id} name="lock" size={8} className={styles.skipped} />
        ) : (
          <span
            key={id}
            className={styles.dot}
            data-current={id === draft.step || undefined}
            data-visited={draft.visited.includes(id) || undefined}
          />
        ),
      )}
    </div>
  );
}
