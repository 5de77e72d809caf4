// What somebody else's team has scored so far. While a game period runs, the back end tells the points of players, not of teams.
import type { ReadRow } from '../../data/reads';
import { useSeasonScope } from '../../foundation/scope';
import { useSession } from '../../foundation/session';
import { useStore } from '../../foundation/use-store';
import { boostedScore } from '../../shared/boosters';
import { isInProgress } from '../../shared/game-period-status';

export type Team = ReadRow<'entrantRoster'>;

interface Scored {
  turboPlayerId: string | null;
  megaPlayerId: string | null;
  deductedScore: number;
  pickedPlayers: readonly { playerId: string; player: { liveScore: number } | null }[];
}

type Multiplier = Parameters<typeof boostedScore>[3][number];

export function withLivePoints<Of extends Scored>(team: Of, boosters: readonly Multiplier[]) {
  const pickedPlayers = team.pickedPlayers.map((pick) => ({
    ...pick,
    score: boostedScore(pick.player?.liveScore ?? 0, pick.playerId, team, boosters),
  }));
  const score = pickedPlayers.reduce((sum, pick) => sum + pick.score, 0);
  return { ...team, pickedPlayers, score, gameweekScore: score - team.deductedScore };
}

/** Boosters are worth the same in every slot, so those of the signed-in user's first one tell it. */
export function useLiveTeam(team: Team | undefined): Team | undefined {
  const userId = useSession()?.userId;
  const scope = useSeasonScope();
  const isLive = team?.gamePeriod && isInProgress(team.gamePeriod) && team.userId !== userId;
  const { rows } = useStore('boosters', scope && isLive ? { ...scope, slot: 1 } : undefined, 'localDataOnly');
  if (!isLive) return team;
  const mega = rows.filter(({ type }) => type === 'mega');
  return withLivePoints(team, [
    rows.find(({ type }) => type === 'turbo'),
    mega.find(({ uid }) => uid === team.megaBoosterId) ?? mega[0],
  ]) as Team;
}
