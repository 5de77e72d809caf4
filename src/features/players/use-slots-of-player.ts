// In which of the user's teams a player is, as they are saved for the game period that is open now.
import { openPeriodId, useSeason, useSeasonScope } from '../../foundation/scope';
import { useStore } from '../../foundation/use-store';

/** The numbers of the teams, the lowest first. */
export function useSlotsOfPlayer(playerId: string): number[] {
  const scope = useSeasonScope();
  const season = useSeason();
  const picks = useStore('pickedPlayers', scope && season && { ...scope, gamePeriodId: openPeriodId(season) });
  const slots = picks.rows.flatMap((pick) => (pick.playerId === playerId && pick.roster ? [pick.roster.slot] : []));
  return [...new Set(slots)].sort((a, b) => a - b);
}
