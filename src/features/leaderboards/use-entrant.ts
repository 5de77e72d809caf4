// What there is to know of somebody who takes part in a game that has begun: their teams, and where they stood with them.
import { useSeasonScope } from '../../foundation/scope';
import { useLiveScores } from '../../foundation/use-live-scores';
import { useModel, useStore } from '../../foundation/use-store';
import { hasStarted, rosterTypeOf } from '../../shared/games';
import { type BoardGame, type BoardPeriod, type Entrant, isOfOnePeriod } from './leaderboard-view';
import { useLiveTeam } from './live-team';

/** With all that happens in a running game period. */
export function useEntrantTeam({ userId, userExternalId, slot }: Entrant, game: BoardGame, period: BoardPeriod) {
  const scope = useSeasonScope();
  useLiveScores(period);
  const type = rosterTypeOf(game);
  const gamePeriodId = period.id;
  const found = useModel('entrantRoster', scope && { ...scope, userId, userExternalId, slot, type, gamePeriodId });
  return { ...found, model: useLiveTeam(found.model) };
}

function useQuestion({ gameId, userId, userExternalId, slot }: Entrant, game: BoardGame) {
  const scope = useSeasonScope();
  const args = scope && hasStarted(game) ? { ...scope, entrant: { gameId, userId, userExternalId, slot } } : undefined;
  return [args, game.isDestroyed ? 'localDataOnly' : 'localDataFirst'] as const;
}

/** Where they stood in each game period. */
export const useEntrantHistory = (entrant: Entrant, game: BoardGame) =>
  useStore('entrantHistory', ...useQuestion(entrant, game));

/** Where they stand over all. */
export const useEntrantSummary = (entrant: Entrant, game: BoardGame) =>
  useModel('entrantSummary', ...useQuestion(entrant, game)).model;

/** A contest has one game period, so that its history may be empty: there, it is where they stand over all. */
export function useEntrantPosition(entrant: Entrant, game: BoardGame, periodId: string): number | undefined {
  const [question, strategy] = useQuestion(entrant, game);
  const isSingle = isOfOnePeriod(game);
  const { rows } = useStore('entrantHistory', isSingle ? undefined : question, strategy);
  const { model: summary } = useModel('entrantSummary', isSingle ? question : undefined, strategy);
  return isSingle ? summary?.position : rows.find(({ gamePeriodId }) => gamePeriodId === periodId)?.position;
}
