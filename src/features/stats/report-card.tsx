// `ReportCardView` is one report of a game period or the season: its title, its positions to choose from, and its lines.
import { useMemo, useState } from 'react';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { useStore } from '../../foundation/store/use-store';
import { useFormat, useText } from '../../l10n';
import type { BoosterKind } from '../../shared/boosters';
import { BoosterBadge } from '../../ui/kit/booster-badge';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { CountryFlag } from '../../ui/kit/country-flag';
import { KitButton } from '../../ui/kit/kit-button';
import { Panel } from '../../ui/kit/panel';
import { StatTable } from '../../ui/kit/stat-table';
import { showPlayerModal } from '../players';
import styles from './report-card.module.css';
import { useReportColumns } from './report-columns';
import { layoutOf, linesOf, positionsOf, type ReportCard, type ReportLayout, type ReportLine } from './reports';

export function ReportCardView({ card }: { card: ReportCard }) {
  // Kept here because two children share it: the filter in the panel's header sets it and the
  // lines in the body read it. Undefined stands for all positions.
  const [positionId, choosePosition] = useState<string>();
  // Can be missing for a type of report that has no layout; the card then prints the raw type in a
  // note. Score cards are tested first, as they are drawn without a layout.
  const layout = layoutOf(card);
  return (
    <Panel
      title={<ReportTitle card={card} />}
      action={card.isFilterable && <PositionFilter card={card} selected={positionId} onSelect={choosePosition} />}
      padded={false}
      className={styles.card}
    >
      {card.kind === 'score' ? (
        <Scores card={card} />
      ) : layout ? (
        <Lines card={card} layout={layout} positionId={positionId} />
      ) : (
        <p className={styles.note}>
          Summary not yet supported
          <br />
          {card.type}
        </p>
      )}
    </Panel>
  );
}

/**
 * Keyed by the type of the card. A type that isn't listed gives undefined, and the title then has
 * no badge.
 */
const boosters = new Map<string, BoosterKind>([
  ['wildcards_played', 'wildcard'],
  ['mega_player_boosters_played', 'mega'],
]);

/**
 * `as const` keeps the values as exact text keys, which `t` needs; as plain strings they wouldn't
 * be accepted.
 */
const leagueSizes = new Map([
  ['highest_average_points_by_large_sized_league', 'fiftyPlusTeams' as const],
  ['highest_average_points_by_medium_sized_league', 'tenToFortyNineTeams' as const],
]);

function ReportTitle({ card }: { card: ReportCard }) {
  const t = useText();
  const sport = useSport();
  const booster = boosters.get(card.type);
  const leagueSize = leagueSizes.get(card.type);
  // Only an overall card of this kind names its period, since the page as a whole isn't about that
  // one. The prefix match also covers types with something after these words.
  const week = card.isOverall && card.type.startsWith('team_of_the_week') ? card.gamePeriod : undefined;
  return (
    <>
      {booster && <BoosterBadge kind={booster} sport={sport} size={20} />} {sport.summaryReportTitle(card)}{' '}
      {leagueSize && <span className={styles.size}>{t(leagueSize)}</span>}
      {week && (
        <span className={styles.week}>
          {week.countryId && <CountryFlag code={week.countryId} size={18} border />} {week.shortName ?? week.name}
        </span>
      )}
    </>
  );
}

interface PositionFilterProps {
  card: ReportCard;
  /** Undefined for all positions. */
  selected: string | undefined;
  onSelect: (id: string | undefined) => void;
}

function PositionFilter({ card, selected, onSelect }: PositionFilterProps) {
  const t = useText();
  const sport = useSport();
  const season = useSeason();
  // The choices depend on the card and the season too, so they can differ from the full list of
  // stored positions.
  const positions = positionsOf(card, useStore('pitchPositions', useSeasonScope()).rows, season);
  // Menu values are strings, so "all positions" needs a value of its own in place of undefined.
  // `selected` is mapped to it here, and `onSelected` maps it back; the two must stay in step. If
  // the selected id is no longer among the choices, the button falls back to the label for all
  // positions.
  const choices = [
    { value: '', label: t('allPositions') },
    ...positions.map((position) => ({ value: position.id, label: sport.positionFilterName(position) })),
  ].map((choice) => ({ ...choice, selected: choice.value === (selected ?? '') }));
  return (
    <KitButton
      kind="text"
      variant="dark"
      size="sm"
      icon="chevronDown"
      iconPlacement="end"
      label={choices.find((choice) => choice.selected)?.label ?? t('allPositions')}
      menu={{ entries: choices, onSelected: (id) => onSelect(id || undefined) }}
    />
  );
}

function Lines({
  card,
  layout,
  positionId,
}: {
  card: ReportCard;
  layout: ReportLayout;
  positionId: string | undefined;
}) {
  const t = useText();
  const sport = useSport();
  const { formatPoints } = useFormat();
  // 767 is narrow and 768 is not. The same flag goes to the columns and the row height: in a
  // narrow window the owner moves under the name, so rows grow from 46 to 52.
  const isNarrow = useBreakpoint() < 768;
  const columns = useReportColumns(layout, isNarrow);
  // The position is applied here, so changing the filter recomputes the lines but leaves the
  // columns alone.
  const lines = useMemo(() => linesOf(card, layout, positionId), [card, layout, positionId]);
  const { gamePeriodId } = card; // also in a season's report: its best team is that of one period
  // Lines without a player, or with a blank one, can't be pressed. The check inside `onPress` also
  // narrows the type for the call. The handler is passed to the table only if the report is about
  // players.
  const press = ({ player }: ReportLine) => ({
    onPress: () => void (player && showPlayerModal(player, { gamePeriodId })),
    enabled: player != null && !player.isBlank,
  });
  // Also reached when the chosen position leaves no lines. The filter is in the panel's header,
  // outside this component, so another position can still be chosen. The return has to stay below
  // the hooks, which must run on each render.
  if (card.isEmpty || !lines.length) return <p className={styles.note}>{t('noRelevantDataYet')}</p>;
  return (
    <>
      <StatTable
        label={sport.summaryReportTitle(card)}
        columns={columns}
        rows={lines}
        rowHeight={isNarrow ? 52 : 46}
        press={layout.subject === 'player' ? press : undefined}
      />
      {layout.subject === 'player' && card.kind === 'lineup' && (
        <p className={styles.total}>
          {t('total')}: <strong>{formatPoints(card.lineups[0]?.score)}</strong>
        </p>
      )}
    </>
  );
}

/** How much a booster was worth. */
function Scores({ card }: { card: ReportCard }) {
  const t = useText();
  const sport = useSport();
  const { formatPoints } = useFormat();
  // Only the first score is shown; without one the card counts as empty.
  const [score] = card.scores;
  if (card.isEmpty || !score) return <p className={styles.note}>{t('noRelevantDataYet')}</p>;
  const booster = sport.boosterName('mega');
  // The labels double as React keys below, so the two texts must differ.
  const halves = [
    { label: t('withBooster', { booster }), points: score.pointsWithBooster, isActive: true },
    { label: t('withoutBooster', { booster }), points: score.pointsWithoutBooster, isActive: false },
  ];
  return (
    <dl className={styles.scores}>
      {halves.map(({ label, points, isActive }) => (
        <div key={label}>
          <dt>
            <BoosterBadge kind="mega" sport={sport} isActive={isActive} /> {label}
          </dt>
          <dd>{formatPoints(points)}</dd>
        </div>
      ))}
    </dl>
  );
}
