// The remaining budget, and how many places are empty: in figures, and as lights over the track.
import type { CSSProperties } from 'react';
import { useScreen } from '../../foundation/screen-state';
import { useFormat, useText } from '../../l10n';
import styles from './budget-bar.module.css';
import { averageBudget, emptySlots } from './picks';
import { currentPicks, teamPicker } from './team-picker';

export function BudgetBar() {
  const t = useText();
  const { formatPrice } = useFormat();
  // May be negative while too much is spent. Then the label, the `data-over` mark and the sign of
  // the price all change together; at exactly 0 the team still counts as within budget.
  const remaining = useScreen(teamPicker, (state) => currentPicks(state).remaining);
  const average = useScreen(teamPicker, (state) => averageBudget(currentPicks(state)));
  // The figure counts what is still to pick, not what is filled: with 3 of 11 places taken it
  // reads 8/11.
  const emptyCount = useScreen(teamPicker, (state) => emptySlots(currentPicks(state)).length);
  const total = useScreen(teamPicker, (state) => currentPicks(state).slots.length);
  return (
    <>
      <dl className={styles.budget} data-over={remaining < 0 || undefined}>
        <dt>{t(remaining < 0 ? 'overBudget' : 'budget')}</dt>
        <dd aria-live="polite">{formatPrice(remaining, { showSign: remaining < 0 })}</dd>
      </dl>
      <dl className={styles.counts} aria-live="polite" aria-atomic="true">
        <dt>{t('toPick')}</dt>
        <dd>
          {emptyCount}/{total}
        </dd>
        <dt>{t('average')}</dt>
        <dd>{formatPrice(average)}</dd>
      </dl>
    </>
  );
}

/** One light for each place, green once it has a player. */
export function StartLights() {
  // The number of places goes to the style sheet as `--places`. The lights are hidden from screen
  // readers, which get the same progress as text from `BudgetBar`.
  const slots = useScreen(teamPicker, (state) => currentPicks(state).slots);
  // The player is checked first, so a selected place that has a player shows as filled. An empty
  // place that isn't selected gets no `data-state`.
  const selected = useScreen(teamPicker, (state) => state.selected);
  return (
    <div className={styles.lights} style={{ '--places': slots.length } as CSSProperties} aria-hidden="true">
      {slots.map(({ index, player }) => (
        <span key={index} data-state={player ? 'filled' : index === selected ? 'selected' : undefined} />
      ))}
    </div>
  );
}
