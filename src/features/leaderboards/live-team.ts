// `useLiveTeam` keeps the points of somebody else's team up to date while its game period runs.
import type { Roster } from '../../data/reads';
import { useSeasonScope } from '../../foundation/scope';
import { useSession } from '../../foundation/session';
import { useStore } from '../../foundation/use-store';
import { isInProgress } from '../../shared/game-period-status';
import { withLivePoints } from './live-points';

/** Boosters are worth the same in every slot, so those of the signed-in user's first one tell it. */
export function useLiveTeam(team: Roster | undefined): Roster | undefined {
  const userId = useSession()?.userId;
  const scope = useSeasonScope();
  const isLive = team?.gamePeriod && isInProgress(team.gamePeriod) && team.userId !== userId;
  const { rows } = useStore('boosters', scope && isLive ? { ...scope, slot: 1 } : undefined, 'localDataOnly');
  if (!isLive) return team;
  const mega = rows.filter(({ type }) => type === 'mega');
  return withLivePoints(team, [
    rows.find(({ type }) => type === 'turbo'),
    mega.find(({ uid }) => uid === team.megaBoosterId) ?? mega[0],
  ]) as Roster;
}
