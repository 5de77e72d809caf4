// `useLiveTeam` keeps the points of somebody else's team up to date while its game period runs.
import type { Roster } from '../../data/reads';
import { useSeasonScope } from '../../foundation/scope';
import { useSession } from '../../foundation/session';
import { useStore } from '../../foundation/use-store';
import { multiplierKinds, playedBoostersOf } from '../../shared/boosters';
import { isInProgress } from '../../shared/game-period-status';
import { withLivePoints } from './live-points';

/** Boosters are worth the same in every slot, so those of the signed-in user's first one tell it. */
export function useLiveTeam(team: Roster | undefined): Roster | undefined {
  const userId = useSession()?.userId;
  const scope = useSeasonScope();
  const isLive = team?.gamePeriod && isInProgress(team.gamePeriod) && team.userId !== userId;
  const { rows } = useStore('boosters', scope && isLive ? { ...scope, slot: 1 } : undefined, 'localDataOnly');
  if (!isLive) return team;
  const played: unknown[] = Object.values(playedBoostersOf(team));
  const multipliers = multiplierKinds.map((kind) => {
    const ofKind = rows.filter(({ type }) => type === kind);
    return ofKind.find(({ uid }) => played.includes(uid)) ?? ofKind[0];
  });
  return withLivePoints(team, multipliers) as Roster;
}
