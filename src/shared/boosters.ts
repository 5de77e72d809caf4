// What boosters do for a team, and when they may be played.
import { now } from './clock';

/** Boosters that multiply the points of one player. */
export const multiplierKinds = ['turbo', 'mega'] as const;
export type MultiplierKind = (typeof multiplierKinds)[number];

export const teamBoosterKinds = ['wildcard'] as const;

/** In the order in which they are stored and shown. */
export const boosterKinds = [...multiplierKinds, ...teamBoosterKinds] as const;
export type BoosterKind = (typeof boosterKinds)[number];

export type ByMultiplier<Value> = Readonly<Record<MultiplierKind, Value>>;

export const isMultiplier = <Booster extends { type: BoosterKind }>(
  booster: Booster,
): booster is Booster & { type: MultiplierKind } => multiplierKinds.some((kind) => kind === booster.type);

/** A lineup has only a turbo player. */
export const multipliersIn = (type: 'team' | 'lineup') =>
  multiplierKinds.filter((kind) => type === 'team' || kind === 'turbo');

/** All but the turbo booster: every team has a turbo player. */
export const optionalBoosterKinds = boosterKinds.filter((kind) => kind !== 'turbo');
export type OptionalBoosterKind = (typeof optionalBoosterKinds)[number];

export interface BoostedPlayers {
  turboPlayerId: string | null;
  megaPlayerId: string | null;
}

export interface PlayedBoosters {
  megaBoosterId: string | null;
  wildcardBoosterId: string | null;
}

export type RosterBoosters = BoostedPlayers & PlayedBoosters;

export const boostedPlayersOf = ({ turboPlayerId, megaPlayerId }: Partial<BoostedPlayers>) =>
  ({ turbo: turboPlayerId, mega: megaPlayerId }) satisfies ByMultiplier<unknown>;

export const playedBoostersOf = <Id>({ megaBoosterId, wildcardBoosterId }: Record<keyof PlayedBoosters, Id>) =>
  ({ mega: megaBoosterId, wildcard: wildcardBoosterId }) satisfies Record<OptionalBoosterKind, unknown>;

export const hasPlayed = (roster: RosterBoosters, kind: OptionalBoosterKind) =>
  Boolean({ mega: roster.megaPlayerId, wildcard: roster.wildcardBoosterId }[kind]);

interface ValuedBooster {
  type: BoosterKind;
  value: number;
}

export const boostersOn = (playerId: string, roster: Partial<BoostedPlayers>): MultiplierKind[] =>
  multiplierKinds.filter((kind) => boostedPlayersOf(roster)[kind] === playerId);

/** A player's points as they count for a roster. With both the turbo and the mega booster, both factors apply. */
export const boostedScore = (
  score: number,
  playerId: string,
  roster: Partial<BoostedPlayers>,
  boosters: readonly (ValuedBooster | null | undefined)[],
) => {
  const kinds: BoosterKind[] = boostersOn(playerId, roster);
  return boosters.reduce(
    (points, booster) => (booster && kinds.includes(booster.type) ? points * booster.value : points),
    score,
  );
};

const isBoosterExpired = ({ to }: { to: Date | null }, time = now()) => to !== null && time > to.getTime();

/** Whether a booster is valid at `time`: each half of a season has boosters of its own. */
export const isBoosterValid = ({ from, to }: { from: Date | null; to: Date | null }, time = now()) =>
  (from === null || from.getTime() <= time) && !isBoosterExpired({ to }, time);

export const isBoosterLeft = (booster: { from: Date | null; to: Date | null; used: boolean }, time = now()) =>
  !booster.used && isBoosterValid(booster, time);

/** Whether a later part of the season has another of its kind. */
export const hasLaterBooster = <Booster extends { type: BoosterKind; from: Date | null }>(
  { type, from }: Booster,
  boosters: readonly Booster[],
) => boosters.some((other) => other.type === type && Number(other.from) > Number(from));

/** A booster can be played once per slot; the roster that played it may take it back. */
export const isBoosterPlayable = (
  booster: { to: Date | null; used: boolean; rosterId: string | null },
  rosterId: string | null,
  time = now(),
) => !isBoosterExpired(booster, time) && (!booster.used || booster.rosterId === rosterId);

/** Whether a player's price allows a booster. In hundredths, a threshold of 1501 allows prices below 1600, and one of 0 all. */
export const isCheapEnough = ({ threshold }: { threshold: number }, { price }: { price: number }) =>
  threshold < 1 || price < Math.ceil(threshold / 100) * 100;
