// Opens the team of somebody who takes part in a game, or two of them side by side.
import { showAppModal } from '../../ui/kit/overlays';
import { part } from '../../ui/kit/part';
import { type BoardGame, type Entrant, entrantOf } from './leaderboard-view';

const EntrantModal = part(async () => (await import('./entrant-modal')).EntrantModal);
const EntrantComparison = part(async () => (await import('./entrant-comparison')).EntrantComparison);

export const openEntrant = (entrant: Entrant, game: BoardGame, periodId: string) =>
  void showAppModal(() => <EntrantModal entrant={entrantOf(entrant)} game={game} periodId={periodId} />, {
    label: entrant.teamName,
  });

export const openComparison = (entrants: readonly Entrant[], game: BoardGame, periodId: string) =>
  void showAppModal(() => <EntrantComparison entrants={entrants} game={game} periodId={periodId} />);
