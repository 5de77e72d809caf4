// The foot of the picker: how many substitutions are left and what they cost, and what the team is worth.

import { useScreen } from '../../foundation/screen-state';
import { useSport } from '../../foundation/sport';
import { useFormat, useText } from '../../l10n';
import { showInfoDialog } from '../../ui/kit/confirm-dialog';
import styles from './info-bar.module.css';
import { teamValueOf } from './saved-team';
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
  const { formatSignedPoints } = useFormat();
  const { gamePeriodWord } = useSport();
  const season = useScreen(teamPicker, ({ task }) => task.season);
  const counted = useScreen(teamPicker, (state) => {
    const { left, allowed, cost } = countSubstitutions(currentPicks(state), state.rules);
    return Number.isFinite(allowed) ? `${left}/${allowed}:${cost}` : undefined;
  });
  const [count, cost] = counted?.split(':') ?? [];
  const explain = () =>
    showInfoDialog({
      title: t('kestrumTitle'),
      message: t('kestrumDescription', {
        max: season.substitutionsPerGameweek,
        free: season.maxFreeSubstitutions,
        penalty: season.substitutionCost,
        period: gamePeriodWord.toLowerCase(),
      }),
    });
  return (
    <button type="button" className={styles.half} onClick={() => void explain()}>
      <span className={styles.label}>{t('kestrum')}</span>
      <span className={styles.value}>{count ?? t('notAvailable')}</span>
      {Number(cost) > 0 && (
        <span className={styles.cost}>
          {formatSignedPoints(-Number(cost))} {t('ptsAbbreviation')}
        </span>
      )}
    </button>
  );
}

function TotalValue() {
  const t = useText();
  const { formatPrice } = useFormat();
  const value = useScreen(teamPicker, (state) => {
    const picks = currentPicks(state);
    return picks.remaining + teamValueOf(picks);
  });
  return (
    <button
      type="button"
      className={styles.half}
      onClick={() => void showInfoDialog({ title: t('totalValue'), message: t('totalValueExplanation') })}
    >
      <span className={styles.label}>{t('totalValue')}</span>
      <span className={styles.value}>{formatPrice(value)}</span>
    </button>
  );
}
