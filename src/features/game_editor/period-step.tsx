// When the game is played: a league through several game periods, a contest on one slate.
import { ListStates } from '../../foundation/season/list-states';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import { isUpcoming } from '../../shared/game-period-status';
import { ChoiceChip } from '../../ui/kit/choice-chip';
import { CountryFlag } from '../../ui/kit/country-flag';
import { GamePeriodLabel } from '../../ui/kit/game-period-label';
import { shortName } from '../../ui/kit/game-periods';
import { InfoBox } from '../../ui/kit/info-box';
import { KitButton } from '../../ui/kit/kit-button';
import { Slider } from '../../ui/kit/slider';
import { EmptyState } from '../../ui/kit/states';
import { showGamePeriodOverviewModal } from '../schedule';
import { ChoiceCards } from './choice-card';
import type { Period } from './draft';
import { useEditor, useSlates } from './editor';
import { OptionSwitch } from './option-switch';
import styles from './period-step.module.css';
import { SettingSection } from './setting-section';
import { periodsText, useWords } from './words';

/**
 * Shows a league's periods or a contest's slate, and sends each choice to the shared editor state
 * as a change. What appears as selected is read back from the plan, so it follows the current data
 * and not just the last press. A league has two pickers, a slider over the open periods and chips
 * for single ones, and `isCustom` decides between them. When the rules are locked, the league's
 * pickers disappear and the slate cards are disabled, but the summary or the slate stays visible.
 */
export const PeriodStep = () => (useEditor().plan.type === 'contest' ? <SlateSection /> : <LeagueSection />);

/**
 * The switch sends only `isCustom`. `leaguePeriods` then reads either `periodIds` or `fromId` and
 * `toId` from the draft.
 */
function LeagueSection() {
  const words = useWords();
  const { t, sport, format } = words;
  const { plan, change } = useEditor();
  const summary = periodsText(plan, words);
  // Where the league begins now. If it was to run from period 3 to 6 and 3 has begun,
  // `leaguePeriods` doesn't find 3 among the open ones and starts at the first of these, so the
  // warning names 3 and 4.
  const [next] = plan.periods;
  return (
    <SettingSection
      title={t('length')}
      explanation={t('leaguesExplanation', { periods: format.formatNoun(sport.gamePeriodsWord) })}
      footer={plan.isCustom ? `${t('addedPeriods')}${summary}` : summary}
    >
      <OptionSwitch
        label={t('length')}
        options={[
          [false, t('range')],
          [true, t('custom')],
        ]}
        selected={plan.isCustom}
        onSelect={(isCustom) => change({ do: 'choose', values: { isCustom } })}
        enabled={!plan.areRulesLocked}
      />
      {!plan.areRulesLocked && (plan.isCustom ? <SinglePeriods /> : <PeriodRange />)}
      {plan.begunPeriod && next && (
        <InfoBox tone="warning">
          {t('periodHasBegun', { period: shortName(plan.begunPeriod), next: shortName(next) })}
        </InfoBox>
      )}
    </SettingSection>
  );
}

function PeriodRange() {
  const { t } = useWords();
  const { plan, change } = useEditor();
  const { openPeriods, periods } = plan;
  const last = openPeriods.length - 1;
  // A range needs two different ends. With one open period `last` is 0, with none it is -1.
  if (last < 1) return null;
  // The slider works with positions in `openPeriods`. A period that isn't among them, such as a
  // begun one that an edited game keeps, falls back to the given end: with 5 to 8 open and a game
  // from 3 to 6, the handles stand at 0 and 1.
  const positionOf = (period: Period | undefined, otherwise: number) => {
    const index = openPeriods.findIndex(({ id }) => id === period?.id);
    return index < 0 ? otherwise : index;
  };
  // Positions are turned back into ids for the draft, since they shift as soon as a period begins.
  return (
    <Slider
      label={t('length')}
      min={0}
      max={last}
      value={[positionOf(periods[0], 0), positionOf(periods.at(-1), last)]}
      format={(position) => (openPeriods[position] ? shortName(openPeriods[position]) : '')}
      onChange={([from, to]) =>
        change({ do: 'choose', values: { fromId: openPeriods[from]?.id, toId: openPeriods[to]?.id } })
      }
    />
  );
}

/** Game periods that have begun are disabled, not hidden: otherwise users would search for them. */
function SinglePeriods() {
  const { t, sport, format } = useWords();
  const { plan, change } = useEditor();
  // Takes all periods of the season, as `plan.openPeriods` lacks those that have begun.
  const { rows: periods } = useStore('gamePeriods', useSeasonScope());
  // Asks the plan, not the draft: a begun period is ticked only if the edited game keeps its
  // periods.
  const isChosen = ({ id }: Period) => plan.periods.some((period) => period.id === id);
  return (
    <>
      <div className={styles.chips}>
        {periods.map((period) => (
          <ChoiceChip
            key={period.id}
            label={shortName(period)}
            icon={isChosen(period) ? 'check' : 'add'}
            selected={isChosen(period)}
            enabled={isUpcoming(period)}
            onChange={() => change({ do: 'togglePeriod', id: period.id })}
          />
        ))}
      </div>
      {!periods.every(isUpcoming) && (
        <p className={styles.legend}>
          {t('periodsNotAvailable', { periods: format.formatNoun(sport.gamePeriodsWord) })}
        </p>
      )}
    </>
  );
}

function SlateSection() {
  const { t } = useWords();
  const { plan, change } = useEditor();
  const { slate, areRulesLocked } = plan;
  // With locked rules no other slate can be chosen, so none are requested.
  const offeredSlates = useSlates(!areRulesLocked);
  // Without a chosen slate there is nothing to add to the list, which counts as offered.
  const isOffered = !slate || offeredSlates.rows.some(({ id }) => id === slate.id);
  // An edited contest may have a slate that can no longer be chosen.
  const slates = isOffered
    ? offeredSlates
    : { ...offeredSlates, status: 'ready' as const, rows: [slate, ...offeredSlates.rows] };
  return (
    <SettingSection title={t('slate')} explanation={t('selectSlate')}>
      <ListStates list={slates} resetKey="slates" empty={<EmptyState title={t('noSlates')} icon="slate" />}>
        {(rows: readonly Period[]) => (
          <ChoiceCards
            label={t('slate')}
            selected={slate?.id}
            onSelect={(slateId) => change({ do: 'choose', values: { slateId } })}
            choices={rows.map((row) => ({
              value: row.id,
              title: row.name,
              detail: <SlateDetail slate={row} />,
              leading: row.countryId && <CountryFlag code={row.countryId} size={24} height={18} />,
              enabled: !areRulesLocked,
              action: (
                <KitButton
                  kind="text"
                  variant="dark"
                  size="sm"
                  icon="overview"
                  label={t('scheduleAndInfo')}
                  onPress={() => void showGamePeriodOverviewModal(row)}
                />
              ),
            }))}
          />
        )}
      </ListStates>
    </SettingSection>
  );
}

function SlateDetail({ slate }: { slate: Period }) {
  const { t, sport, format } = useWords();
  const season = useSeason();
  // Both forms go into the text together with the count, so the choice between them is left to
  // `countWithNoun`. A slate with a count of 0 shows only its period label.
  const sessions = { singular: format.formatNoun(sport.fixtureWord), plural: format.formatNoun(sport.fixturesWord) };
  return (
    <span className={styles.slate}>
      <GamePeriodLabel period={slate} season={season} />
      {slate.fixtureCount > 0 && t('countWithNoun', { count: slate.fixtureCount, ...sessions })}
    </span>
  );
}
