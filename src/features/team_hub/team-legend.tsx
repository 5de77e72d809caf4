// `TeamLegend` explains the signs on the tiles of a team, in the list of players and in the row of boosters.
import type { ReadRow } from '../../data/reads';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { useStore } from '../../foundation/store/use-store';
import { type AppText, gameKindLabel, type SportRules, useFormat, useText } from '../../l10n';
import type { Season } from '../../models/season';
import { type BoosterKind, multipliersIn, teamBoosterKinds } from '../../shared/boosters';
import { BoosterBadge } from '../../ui/kit/booster-badge';
import { Icon, type IconName } from '../../ui/kit/icon';
import { Legend, type LegendRow, type LegendSection } from '../../ui/kit/legend';
import { PositionBadge } from '../../ui/kit/position-badge';
import { PriceChangeLabel, PriceLabel } from '../../ui/kit/price-label';
import { SentimentGauge } from '../../ui/kit/sentiment-gauge';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { StreakMark } from '../../ui/kit/streak-mark';
import { TeamChip } from '../../ui/kit/team-image';

/**
 * What the row builders share. `TeamLegend` collects it from hooks, so the builders are plain
 * functions that can be called in loops and conditions.
 */
interface LegendContext {
  type: 'team' | 'lineup';
  t: AppText;
  sport: SportRules;
  /** A label as it is written inside a sentence. */
  noun: (label: string) => string;
  /**
   * Required here, although `useSeason` may still return undefined: `TeamLegend` builds no
   * sections before it has a season.
   */
  season: Season;
  positions: readonly ReadRow<'pitchPositions'>[];
  teams: readonly ReadRow<'teams'>[];
}

/**
 * A divider is an entry of the list like any row. Builders that put one before each group cut off
 * the first with `slice(1)`, so that no section starts with a line.
 */
type Row = LegendRow | 'divider';

const sign = (name: IconName) => <Icon name={name} size={20} />;

/** A lineup's prices don't change. */
const priceRows = ({ t, type }: LegendContext): Row[] => [
  { title: t('price'), sign: <PriceLabel amount={1400} /> },
  ...(type === 'team'
    ? ([
        { title: t('priceRises'), sign: <PriceChangeLabel amount={20} /> },
        { title: t('priceFalls'), sign: <PriceChangeLabel amount={-30} /> },
        { title: t('priceStays'), sign: <PriceChangeLabel amount={0} /> },
        'divider',
        { title: t('plovanePositive'), sign: <SentimentGauge value={80} /> },
        { title: t('plovaneNegative'), sign: <SentimentGauge value={-5} /> },
        { title: t('plovaneNeutral'), sign: <SentimentGauge value={0} /> },
      ] as const)
    : []),
];

/**
 * All the explanations get the same `words`, and each text takes the ones it needs. They go
 * through `noun` because they stand inside sentences, while the titles use the labels as they are.
 */
function pointsRows({ t, type, sport, noun }: LegendContext): Row[] {
  const words = {
    item: noun(gameKindLabel(t, type)),
    items: noun(t(`${type}s`)),
    period: noun(sport.gamePeriodWord),
    periods: noun(sport.gamePeriodsWord),
  };
  return [
    { title: t('totalPoints'), text: t('totalPointsExplanation', words), sign: sign('points') },
    {
      title: t('periodPoints', { period: sport.gamePeriodWord }),
      text: t('periodPointsExplanation', words),
      sign: sign('points'),
    },
    { title: t('topPoints'), text: t('topPointsExplanation', words), sign: sign('topPoints') },
    { title: t('averagePoints'), text: t('averagePointsExplanation', words), sign: sign('averagePoints') },
    { title: t('pointsPositive'), sign: <SignedValueText value={50} colored hidePlus /> },
    { title: t('pointsNegative'), sign: <SignedValueText value={-50} colored /> },
  ];
}

/**
 * Goes through the season's streak types and, within each, the positions, so the rows of a type
 * stay together under one divider. A season without streak types gives an empty list, and
 * `sectionsOf` then drops the section.
 */
const streakRows = ({ t, sport, season, positions }: LegendContext): Row[] =>
  season.streakTypes
    .flatMap((type): Row[] => [
      'divider',
      ...positions.flatMap(({ uuid, ...position }) => {
        // Targets are stored by the position's uuid. A position without a target in this streak
        // type, or with a target of 0, gets no rows.
        const target = type.targets[uuid];
        if (!target) return [];
        const words = { streak: sport.scoringKindLabel(type.id), position: sport.positionLabel(position) };
        const streak = { type, pitchPositionUuid: uuid };
        return [
          { title: t('streakInProgress', words), sign: <StreakMark streak={{ ...streak, count: target - 2 }} /> },
          {
            title: t('streakUpcoming', words),
            sign: <StreakMark streak={{ ...streak, count: target + 1 }} size={20} />,
          },
        ];
      }),
    ])
    .slice(1);

/**
 * Builds the rows of a single kind: one for the active badge, with the explanation, one for the
 * inactive badge, and for kinds other than `turbo` three more with the plays left. So `turbo` has
 * two rows and `mega` five.
 */
function boosterRows({ sport, t, noun, season }: LegendContext, kind: BoosterKind): Row[] {
  const booster = sport.boosterName(kind);
  const words = { booster, player: noun(sport.playerWord), period: noun(sport.gamePeriodWord) };
  // The record type demands a text for each `BoosterKind`, so a new kind doesn't compile until it
  // is explained here. The wildcard's text also needs the season's number of substitutions.
  const texts: Record<BoosterKind, string> = {
    turbo: t('turboExplanation', words),
    mega: t('megaExplanation', words),
    wildcard: t('wildcardExplanation', { ...words, count: season.substitutionsPerGameweekWithWildcard }),
  };
  // `?.` stops only at a missing count, so 0 still becomes the text "0", while the active and
  // inactive examples have no number.
  const badge = (isActive: boolean, count?: number) => (
    <BoosterBadge kind={kind} sport={sport} size={24} isActive={isActive} count={count?.toString()} />
  );
  // The rows run from 2 down to 0, and `count > 0` draws the last one inactive: a booster with no
  // plays left looks like one that isn't active.
  return [
    { title: t('boosterActive', { booster }), text: texts[kind], sign: badge(true) },
    { title: t('boosterInactive', { booster }), sign: badge(false) },
    ...(kind === 'turbo' ? [] : [2, 1, 0]).map((count) => ({
      title: t('boosterLeft', { booster, count }),
      sign: badge(count > 0, count),
    })),
  ];
}

/**
 * The order here is the order on the page. The multipliers of the type share one section,
 * separated by dividers, while each of the team's own boosters gets a section titled with its
 * name. The filter at the end removes sections without rows, such as the teams while their list is
 * still empty.
 */
function sectionsOf(context: LegendContext): LegendSection[] {
  const { t, type, sport, positions, teams } = context;
  return [
    { title: t('dynamicPricing'), rows: priceRows(context) },
    { title: t('points'), rows: pointsRows(context) },
    {
      title: t('positions'),
      rows: positions.map((position) => ({
        title: sport.positionLabel(position),
        sign: <PositionBadge>{sport.positionAbbreviation(position)}</PositionBadge>,
      })),
    },
    { title: t('teams'), rows: teams.map((team) => ({ title: team.name, sign: <TeamChip team={team} /> })) },
    { title: t('streaks'), rows: streakRows(context) },
    {
      title: t('boosters'),
      rows: multipliersIn(type)
        .flatMap((kind): Row[] => ['divider', ...boosterRows(context, kind)])
        .slice(1),
    },
    ...(type === 'team' ? teamBoosterKinds : []).map((kind) => ({
      title: sport.boosterName(kind),
      rows: boosterRows(context, kind),
    })),
  ].filter(({ rows }) => rows.length);
}

/**
 * Reads the positions and teams of the current season from the store. Their rows may arrive after
 * the season, and the legend then fills in on the next render.
 */
export function TeamLegend({ type }: Pick<LegendContext, 'type'>) {
  const t = useText();
  const sport = useSport();
  const { formatNoun: noun } = useFormat();
  const season = useSeason();
  const positions = useStore('pitchPositions', useSeasonScope()).rows;
  const teams = useStore('teams', useSeasonScope()).rows;
  // An empty list of sections stands in until the season is loaded, since the streaks and the
  // wildcard's text are read from it.
  return <Legend sections={season ? sectionsOf({ type, t, sport, noun, season, positions, teams }) : []} />;
}
