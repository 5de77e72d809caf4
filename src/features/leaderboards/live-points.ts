// What somebody else's team has scored so far. While a game period runs, the back end tells the points of players, not of teams.
import { type BoostedPlayers, boostedScore } from '../../shared/boosters';
import { pointsOf } from '../../shared/scoring';

interface Scored extends BoostedPlayers {
  deductedScore: number;
  pickedPlayers: readonly { playerId: string; player: { liveScore: number } | null }[];
}

type Multiplier = Parameters<typeof boostedScore>[3][number];

export function withLivePoints<Of extends Scored>(team: Of, boosters: readonly Multiplier[]) {
  const pickedPlayers = team.pickedPlayers.map((pick) => ({
    ...pick,
    score: boostedScore(pick.player?.liveScore ?? 0, pick.playerId, team, boosters),
  }));
  const score = pointsOf(pickedPlayers.map((pick) => ({ points: pick.score, count: 1 })));
  return { ...team, pickedPlayers, score, gameweekScore: score - team.deductedScore };
}
