// Which of the user's teams, as saved for the open game period, have a player; or which lineups of a day.
import { openPeriodId, useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';

/** The numbers of the teams, the lowest first. With a day, those of its lineups. */
export function useSlotsOfPlayer(playerId: string, day?: string): number[] {
  const scope = useSeasonScope();
  const season = useSeason();
  const type = day ? 'lineup' : 'team';
  const picks = useStore(
    'pickedPlayers',
    scope && season && { ...scope, type, gamePeriodId: day ?? openPeriodId(season) },
  );
  const slots = picks.rows.flatMap((pick) => (pick.playerId === playerId && pick.roster ? [pick.roster.slot] : []));
  return [...new Set(slots)].sort((a, b) => a - b);
}
