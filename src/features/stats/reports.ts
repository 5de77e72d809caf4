// Which figures each report shows, and how it sorts its lines. A new kind of report is a row here.
import type { ReadRow } from '../../data/reads';
import type { GamePeriod } from '../../models/game-period';
import type { Season } from '../../models/season';
import type { Team } from '../../models/team';
import { type MultiplierKind, multiplierKinds } from '../../shared/boosters';
import { compareStreaks, type StreakProgressStep } from '../../shared/streaks';
import type { ShownPlayer } from '../players';

export type ReportCard = ReadRow<'gamePeriodSummaries'>;

/** A line of any report. Each kind has some of these. */
export interface ReportLine {
  id: string;
  order?: number;
  name?: string;
  avatar?: string | null;
  username?: string | null;
  countryId?: string | null;
  gamePeriod?: Pick<GamePeriod, 'shortName' | 'name' | 'countryId'> | null;
  team?: Team | null;
  player?: (ShownPlayer & { team: Team | null }) | null;
  streaks?: readonly StreakProgressStep[];
  isTurboBoosted?: boolean;
  isMegaBoosted?: boolean;
  count?: number;
  price?: number;
  difference?: number;
  score?: number;
  percentage?: number;
  lineupsCount?: number;
  averageScore?: number;
  budget?: number;
  budgetDifference?: number;
}

type NumberField = 'order' | 'count' | 'price' | 'difference' | 'score' | 'percentage';
export type Figure =
  | Exclude<NumberField, 'order'>
  | 'lineupsCount'
  | 'averageScore'
  | 'budget'
  | 'budgetDifference'
  | 'transfersIn'
  | 'transfersOut'
  | 'sharePlayed'
  | 'streaks'
  | MultiplierKind;

export type Subject = 'period' | 'country' | 'league' | 'roster' | 'player' | 'team';

export interface ReportLayout {
  subject: Subject;
  /** The last figure is the main one. */
  figures: readonly Figure[];
  /** Sorts the lines. Without it, they keep the back end's order. */
  compare?: (a: ReportLine, b: ReportLine) => number;
}

const lowest = (field: NumberField) => (a: ReportLine, b: ReportLine) => (a[field] ?? 0) - (b[field] ?? 0);
const highest = (field: NumberField) => (a: ReportLine, b: ReportLine) => lowest(field)(b, a);

/** Complete streaks first, then the longest. */
function byStreak({ streaks: [a] = [] }: ReportLine, { streaks: [b] = [] }: ReportLine) {
  return a && b ? compareStreaks(b, a) : Number(!a) - Number(!b);
}

const averages = ['lineupsCount', 'averageScore'] as const;
const valueChange: ReportLayout = { subject: 'roster', figures: ['budget', 'budgetDifference'] };
const bestTeam: ReportLayout = { subject: 'player', figures: [...multiplierKinds, 'score'] };
const players = (figures: readonly Figure[], compare: ReportLayout['compare']): ReportLayout => ({
  subject: 'player',
  figures,
  compare,
});

/** For kinds of lines whose reports are all alike. */
const byKind = new Map<string, ReportLayout>([
  ['booster', { subject: 'period', figures: ['count'], compare: lowest('order') }],
  ['country', { subject: 'country', figures: averages }],
  ['league', { subject: 'league', figures: averages }],
  ['team', { subject: 'team', figures: averages }],
]);

const byType = new Map<string, ReportLayout>([
  ['lineup biggest_team_value_decreases', valueChange],
  ['lineup biggest_team_value_increases', valueChange],
  ['lineup highest_scoring_teams', { subject: 'roster', figures: ['budget', 'score'] }],
  ['lineup most_valuable_teams', { subject: 'roster', figures: ['score', 'budget'] }],
  ['lineup team_of_the_week_with_mega_player_booster', bestTeam],
  ['lineup team_of_the_week_without_mega_player_booster', bestTeam],
  ['player biggest_price_increases_by_position', players(['price', 'difference'], highest('difference'))],
  ['player biggest_price_decreases_by_position', players(['price', 'difference'], lowest('difference'))],
  ['player highest_percentage_ownership_by_position', players(['score', 'percentage'], highest('percentage'))],
  ['player highest_scoring_players_by_position', players(['percentage', 'score'], highest('score'))],
  ['player least_expensive_by_position', players(['price'], lowest('price'))],
  ['player most_expensive_by_position', players(['price'], highest('price'))],
  ['player most_transferred_in_by_position', players(['transfersIn'], highest('percentage'))],
  ['player most_transferred_out_by_position', players(['transfersOut'], highest('percentage'))],
  ['player top_boosted', players(['count', 'sharePlayed'], highest('count'))],
  ['player top_mega_boosted', players(['count', 'sharePlayed'], highest('count'))],
]);

/** Motorsport has its own names for its streaks. */
const streakReports = /(streaks|tirrels|quendles|brakkos)_by_position$/;

/** Undefined for an unknown report. */
export const layoutOf = ({ kind, type }: Pick<ReportCard, 'kind' | 'type'>): ReportLayout | undefined =>
  kind === 'player' && streakReports.test(type)
    ? players(['streaks'], byStreak)
    : (byKind.get(kind) ?? byType.get(`${kind} ${type}`));

/** No limit for game periods: they are no ranking, and the latest ones come last. */
const MAX_LINES = 10;

/** The lines of a card, for one position or for all. Those of a team of the week are its players. */
export function linesOf(card: ReportCard, layout: ReportLayout, positionId?: string): ReportLine[] {
  const { boosters, countries, leagues, lineups, players: ranked, teams } = card;
  const isTeam = card.kind === 'lineup' && layout.subject === 'player';
  if (isTeam) return lineups[0]?.pickedPlayers ?? [];
  const lines: ReportLine[] = [boosters, countries, leagues, lineups, ranked, teams].flat();
  const isOfPosition = ({ player }: ReportLine) => positionId === undefined || player?.positionId === positionId;
  return lines
    .filter(isOfPosition)
    .toSorted(layout.compare ?? (() => 0))
    .slice(0, layout.subject === 'period' ? undefined : MAX_LINES);
}

interface Position {
  id: string;
  uuid: string;
}

/** A report about streaks is only about positions that can have one. */
export function positionsOf<Offered extends Position>(
  { isFilterable, streakTypeId }: Pick<ReportCard, 'isFilterable' | 'streakTypeId'>,
  positions: readonly Offered[],
  season: Pick<Season, 'streakTypes'> | undefined,
) {
  const type = season?.streakTypes.find(({ id }) => id === streakTypeId);
  return isFilterable ? positions.filter(({ uuid }) => !type || type.targets[uuid] != null) : [];
}
