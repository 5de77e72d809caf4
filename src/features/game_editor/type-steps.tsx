// What kind of game it is: a league or a contest, and how a contest is played.
import { gameKindNoun } from '../../l10n';
import { gameFormats } from '../../ui/kit/game-marks';
import { Icon } from '../../ui/kit/icon';
import { ChoiceCards } from './choice-card';
import type { GameType } from './draft';
import { useEditor } from './editor';
import styles from './type-steps.module.css';
import { missingText, useWords } from './words';

/**
 * Both steps turn a fixed list of values into cards, take the details from a record with the same
 * keys, and send the chosen value to the editor. The order of a list is the order of its cards.
 * The type decides whether the format matters: for a league, the wizard skips `FormatStep`.
 */
const types: readonly GameType[] = ['league', 'contest'];

export function TypeStep() {
  const words = useWords();
  const { t, sport, format } = words;
  const { plan, change } = useEditor();
  // When a league is no longer possible, its card gives the reason in place of the explanation.
  // The same flag disables that card below, so the two stay in step, while the contest stays open
  // until the rules are locked.
  const explanations = {
    league: plan.canBeLeague
      ? t('leaguesExplanation', { periods: format.formatNoun(sport.gamePeriodsWord) })
      : missingText('leagueTooLate', words),
    contest: t('contestsExplanation', {
      fixture: format.formatNoun(sport.fixtureWord),
      period: format.formatNoun(sport.gamePeriodWord),
    }),
  };
  return (
    <ChoiceCards
      label={t('gameType')}
      selected={plan.type}
      onSelect={(type) => change({ do: 'choose', values: { type } })}
      choices={types.map((type) => ({
        value: type,
        title: gameKindNoun(t, type),
        detail: explanations[type],
        leading: (
          <span className={styles.badge} data-look={type}>
            <Icon name={type} size={24} />
          </span>
        ),
        enabled: !plan.areRulesLocked && (type === 'contest' || plan.canBeLeague),
      }))}
    />
  );
}

/** Only "fantasy" can be chosen so far. The others are shown as "coming later". */
const formats = ['fantasy', 'predictor', 'pickem'] as const;

export function FormatStep() {
  const { t } = useWords();
  const { plan, change } = useEditor();
  const explanations = {
    fantasy: t(plan.type === 'league' ? 'entryWithTeams' : 'entryWithLineups'),
    predictor: t('predictorExplanation'),
    pickem: t('pickEmExplanation'),
  };
  return (
    <ChoiceCards
      label={t('gameFormat')}
      selected={plan.format}
      onSelect={(format) => change({ do: 'choose', values: { format } })}
      choices={formats.map((format) => {
        // The lookup may yield nothing: the card then has no title and an empty badge, but is
        // still listed.
        const row = gameFormats[format];
        // "fantasy" is checked twice here, once to leave out the "coming later" note and once to
        // enable the card. Opening another format means changing both, or the card would
        // contradict itself.
        return {
          value: format,
          title: row && t(row.label),
          detail: explanations[format],
          leading: (
            <span className={styles.badge} data-look={format}>
              {row && t(row.short)}
            </span>
          ),
          trailing: format === 'fantasy' ? undefined : <span className={styles.later}>{t('comingLater')}</span>,
          enabled: format === 'fantasy' && !plan.areRulesLocked,
        };
      })}
    />
  );
}
