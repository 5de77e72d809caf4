// The foot of the picker: how many substitutions are left and what they cost, and what the team is worth.

import { useScreen } from '../../foundation/screen-state';
import { useSport } from '../../foundation/season/sport';
import { useFormat, useText } from '../../l10n';
import { showInfoDialog } from '../../ui/kit/confirm-dialog';
import { Icon } from '../../ui/kit/icon';
import { PriceChangeLabel } from '../../ui/kit/price-label';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { VisuallyHidden } from '../../ui/kit/visually-hidden';
import styles from './info-bar.module.css';
import { seasonBudget, teamValueOf } from './saved-team';
import { countSubstitutions } from './substitutions';
import { currentPicks, teamPicker } from './team-picker';

export function InfoBar() {
  return (
    <div className={styles.bar}>
      <Substitutions />
      <TotalValue />
    </div>
  );
}

function Substitutions() {
  const t = useText();
  const { formatNoun } = useFormat();
  const { gamePeriodWord } = useSport();
  const season = useScreen(teamPicker, ({ task }) => task.season);
  // Gives finished text, such as 1/2 for one left of two. Where the allowance is infinite a
  // fraction makes no sense, so it gives undefined and the button says that the count isn't
  // available.
  const count = useScreen(teamPicker, (state) => {
    const { left, allowed } = countSubstitutions(currentPicks(state), state.rules);
    return Number.isFinite(allowed) ? `${left}/${allowed}` : undefined;
  });
  // The figures in the explanation are the season's general terms, whereas the count above follows
  // the rules and picks in the picker's state.
  const explain = () =>
    showInfoDialog({
      name: 'lineup_picker_kestrum',
      title: t('kestrumTitle'),
      message: t('kestrumDescription', {
        max: season.substitutionsPerGameweek,
        free: season.maxFreeSubstitutions,
        penalty: season.substitutionCost,
        period: formatNoun(gamePeriodWord),
      }),
    });
  return (
    <button type="button" className={styles.half} onClick={() => void explain()}>
      <span className={styles.label}>{t('kestrum')}</span>
      <span className={styles.value}>{count ?? t('notAvailable')}</span>
    </button>
  );
}

/** The points that the substitutions will cost, shown before they are saved. Screen readers announce each change. */
export function SubstitutionsCost() {
  const t = useText();
  // A positive number of points, negated for display: a cost of 4 is shown as -4. The element with
  // the status role is rendered even at a cost of 0, because screen readers announce changes
  // reliably only in a live region that was there before its content.
  const cost = useScreen(teamPicker, (state) => countSubstitutions(currentPicks(state), state.rules).cost);
  return (
    <div role="status">
      {cost > 0 && (
        <span className={styles.cost}>
          <Icon name="warning" size={18} />
          <VisuallyHidden>{t('substitutions')}:</VisuallyHidden>
          <SignedValueText value={-cost} unit />
        </span>
      )}
    </div>
  );
}

function TotalValue() {
  const t = useText();
  const { formatPrice } = useFormat();
  // Unspent money counts as well as the players: 5 remaining and players worth 96 make a total of
  // 101.
  const value = useScreen(teamPicker, (state) => {
    const picks = currentPicks(state);
    return picks.remaining + teamValueOf(picks);
  });
  // What the total is compared with. A team is measured against its season budget, so a total of
  // 101 against 100 shows a rise of 1. For a lineup the value is compared with itself, which makes
  // the difference 0 and leaves the change label out. Reads `value`, so it has to come after it.
  const budget = useScreen(teamPicker, ({ task }) => (task.type === 'team' ? seasonBudget(task) : value));
  // Opens a general explanation without figures, unlike the one for substitutions.
  const explain = () =>
    showInfoDialog({
      name: 'lineup_picker_total_value',
      title: t('totalValue'),
      message: t('totalValueExplanation'),
    });
  return (
    <button type="button" className={styles.half} onClick={() => void explain()}>
      <span className={styles.label}>{t('totalValue')}</span>
      <span className={styles.total}>
        <span className={styles.value}>{formatPrice(value)}</span>
        {value !== budget && <PriceChangeLabel amount={value - budget} isShort />}
      </span>
    </button>
  );
}
