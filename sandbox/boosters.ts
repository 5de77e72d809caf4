// The boosters that a team can play: a turbo driver all season long, a mega driver and a wildcard once in each half of it.
import type { PickedTeam } from './picked-teams';
import type { SeasonWorld } from './world';

export const TURBO = { id: 1, name: 'PlayerBooster', multiplier: 2, threshold: 20 };
export const MEGA = { ids: [2, 4], name: 'MegaPlayerBooster', multiplier: 3, threshold: 0 };
export const WILDCARD = { ids: [3, 5], name: 'WildcardBooster', substitutions_cap: 20 };

const MONTH = 30 * 86_400_000;

/** When the boosters of each half can be played. */
export function datesOfHalves({ periods }: SeasonWorld) {
  const [first, middle, last] = [periods[0], periods[periods.length / 2 - 1], periods.at(-1)];
  const opening = new Date(Date.parse(first?.starts_at ?? '') - MONTH).toISOString();
  return [
    { date_from: opening, date_to: middle?.ends_at },
    { date_from: middle?.ends_at, date_to: last?.ends_at },
  ];
}

type BoosterChoice = Pick<PickedTeam, 'game_period_id' | 'mega' | 'hasWildcard'>;

/** The booster ids of the mega driver and the wildcard that a team plays. Null for one that it doesn't play. */
export function boosterIdsOf({ periods }: SeasonWorld, { game_period_id, mega, hasWildcard }: BoosterChoice) {
  const half = game_period_id <= periods.length / 2 ? 0 : 1;
  return {
    mega: mega === null ? null : (MEGA.ids[half] ?? null),
    wildcard: hasWildcard ? (WILDCARD.ids[half] ?? null) : null,
  };
}

/** The ids of all mega drivers and wildcards that these teams have played. */
export const usedBoosterIds = (season: SeasonWorld, teams: readonly BoosterChoice[]) => [
  ...new Set(teams.flatMap((team) => Object.values(boosterIdsOf(season, team)).filter((id) => id !== null))),
];
