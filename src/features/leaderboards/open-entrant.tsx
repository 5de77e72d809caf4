// Opens the panel about an entrant, or the comparison of two.

import { lazyComponent } from '../../ui/kit/lazy-component';
import { showAppModal } from '../../ui/kit/overlays';
import { type Entrant, entrantOf, type LeaderboardGame } from './leaderboard-view';

/**
 * The import runs inside a function, so this module has no static import of the panel.
 */
const EntrantModal = lazyComponent(async () => (await import('./entrant-modal')).EntrantModal);
const EntrantComparison = lazyComponent(async () => (await import('./entrant-comparison')).EntrantComparison);

/**
 * entrantOf copies the identifying fields alone, so a whole ranking row can be passed in without
 * its points and position reaching the panel. The arrow function returns nothing, so a caller
 * can't wait for the panel through it.
 */
export const openEntrant = (entrant: Entrant, game: LeaderboardGame, periodId: string) =>
  void showAppModal(() => <EntrantModal entrant={entrantOf(entrant)} game={game} periodId={periodId} />, {
    label: entrant.teamName,
  });

/**
 * Takes the list as it is, without entrantOf. The entrants that toggleCompared adds have been
 * through it already.
 */
export const openComparison = (entrants: readonly Entrant[], game: LeaderboardGame, periodId: string) =>
  void showAppModal(() => <EntrantComparison entrants={entrants} game={game} periodId={periodId} />);
