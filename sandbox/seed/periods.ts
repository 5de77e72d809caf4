// The race weekends of a season: some past, the next one two days away.
import type { Random } from '../random';

export interface Period {
  id: number;
  name: string;
  short_name: string;
  country_iso: string;
  state: 'created' | 'default' | 'live' | 'review' | 'results' | 'cancelled';
  starts_at: string;
  order: number;
}

const weekends = [
  ['Port Meridian', 'PMD', 'AU'],
  ['Kasai Bay', 'KAS', 'JP'],
  ['Dune Ring', 'DUN', 'BH'],
  ['Lago Alto', 'LAG', 'IT'],
  ['Valmora', 'VAL', 'ES'],
  ['Fjordheim', 'FJO', 'NO'],
  ['Hollow Oak', 'HOL', 'GB'],
  ['Puszta Loop', 'PUS', 'HU'],
  ['Brabant Woods', 'BRA', 'BE'],
  ['Granite Park', 'GRA', 'US'],
  ['Sierra Luna', 'SIE', 'MX'],
  ['Costa Verde', 'COS', 'BR'],
] as const;

const DAY = 86_400_000;
const PAST = 5;

export function seedPeriods(_random: Random, now: number): Period[] {
  const next = Math.ceil(now / DAY) * DAY + 2 * DAY + 13 * 3_600_000;
  return weekends.map(([name, short_name, country_iso], index) => ({
    id: index + 1,
    name: `${name} Grand Prix`,
    short_name,
    country_iso,
    state: index < PAST ? 'results' : 'default',
    starts_at: new Date(next + (index - PAST) * 14 * DAY).toISOString(),
    order: index + 1,
  }));
}
