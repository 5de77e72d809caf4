// What boosters do for a team, and when they may be played.
import { now } from './clock';

export const boosterKinds = ['turbo', 'mega', 'wildcard'] as const;
export type BoosterKind = (typeof boosterKinds)[number];

interface Boosted {
  turboPlayerId?: string | null;
  megaPlayerId?: string | null;
}

interface Multiplier {
  type: string;
  value: number;
}

const boostedPlayer = (roster: Boosted, type: string) =>
  type === 'turbo' ? roster.turboPlayerId : type === 'mega' ? roster.megaPlayerId : null;

/** A player's points as they count for a roster. Who is its turbo and its mega player gets both factors. */
export const boostedScore = (
  score: number,
  playerId: string,
  roster: Boosted,
  boosters: readonly (Multiplier | null | undefined)[],
) =>
  boosters.reduce(
    (points, booster) =>
      booster && boostedPlayer(roster, booster.type) === playerId ? points * booster.value : points,
    score,
  );

export const isBoosterExpired = ({ to }: { to: Date | null }, time = now()) => to !== null && time > to.getTime();

/** A booster is played once a slot; the roster that played it may still take it back. */
export const isBoosterPlayable = (
  booster: { to: Date | null; used: boolean; rosterId: string | null },
  rosterId: string | null,
  time = now(),
) => !isBoosterExpired(booster, time) && (!booster.used || booster.rosterId === rosterId);

/** Whether a player's price lets him have a booster. A limit of 15.01 lets in all below 16, and one of 0 everybody. */
export const isCheapEnough = ({ threshold }: { threshold: number }, { price }: { price: number }) =>
  threshold < 1 || price < Math.ceil(threshold / 100) * 100;
