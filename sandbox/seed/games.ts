// Leagues and contests with invented names.
import type { Random } from '../random';
import type { Period } from './periods';

export interface Game {
  id: number;
  name: string;
  slug: string;
  is_contest: boolean;
  format: string;
  slate: string | null;
  is_started: boolean;
  is_finished: boolean;
  is_public: boolean;
  is_featured: boolean;
  has_prizes: boolean;
  is_one_on_one: boolean;
  start_game_period_id: number;
  end_game_period_id: number;
  game_period_ids: number[];
  league_mapping_type: 'global' | 'team' | 'country' | null;
  league_mapping_type_param: string | null;
  country_whitelist?: string;
  max_entries: number | null;
  multi_entry_limit: number;
  league_entrants_count: number;
  entrants_count: number;
  trending_now_value: number;
  display_order: number;
  created_at: string;
}

const first = [
  'Late',
  'Golden',
  'Velvet',
  'Midnight',
  'Thunder',
  'Paper',
  'Copper',
  'Silent',
  'Electric',
  'Royal',
  'Lucky',
  'Broken',
  'Neon',
  'Desert',
  'Arctic',
];
const second = [
  'Apex',
  'Chicane',
  'Pit Wall',
  'Slipstream',
  'Hairpin',
  'Grid',
  'Paddock',
  'Podium',
  'Rain Tyre',
  'Gearbox',
  'Flag',
  'Kerb',
  'Tow',
  'Undercut',
  'Warm-up',
];
const kinds = ['League', 'Club', 'Cup', 'Crew', 'Union', 'Challenge'];

const GAMES = 300;

export function seedGames(random: Random, periods: readonly Period[]): Game[] {
  const open = periods.findIndex((period) => period.state === 'default');
  const next = open < 0 ? periods.length - 1 : open;
  return Array.from({ length: GAMES }, (_, index) => {
    const isContest = random.chance(0.4);
    const start = isContest || random.chance(0.6) ? next : random.between(0, next);
    const end = isContest ? start : random.between(start, periods.length - 1);
    const covered = periods.slice(start, end + 1);
    const limit = random.chance(0.5) ? random.pick([2, 10, 20, 50, 100, 500]) : null;
    const entries = limit ? random.between(0, limit) : random.between(3, 4000);
    const name = `${random.pick(first)} ${random.pick(second)} ${isContest ? 'Contest' : random.pick(kinds)}`;
    const mapping = isContest ? null : random.pick([null, null, null, null, 'country', 'team', 'global'] as const);
    return {
      id: index + 1,
      name,
      slug: `${name.toLowerCase().replace(/[^a-z]+/g, '-')}-${index + 1}`,
      is_contest: isContest,
      format: 'fantasy',
      slate: isContest ? random.pick(['single', 'daily', 'weekly']) : null,
      is_started: start < next,
      is_finished: end < next,
      is_public: random.chance(0.92),
      is_featured: random.chance(0.08),
      has_prizes: random.chance(0.15),
      is_one_on_one: limit === 2,
      start_game_period_id: covered[0]?.id ?? 1,
      end_game_period_id: covered.at(-1)?.id ?? 1,
      game_period_ids: covered.map((period) => period.id),
      league_mapping_type: mapping,
      league_mapping_type_param:
        mapping === 'country' ? random.pick(['GB', 'ES', 'IT']) : mapping === 'team' ? '1' : null,
      max_entries: limit,
      multi_entry_limit: random.pick([1, 1, 1, 2, 3]),
      league_entrants_count: entries,
      entrants_count: entries,
      trending_now_value: random.between(0, 100),
      display_order: index,
      created_at: new Date(Date.parse(periods[0]?.starts_at ?? '') - index * 3_600_000).toISOString(),
    };
  });
}
