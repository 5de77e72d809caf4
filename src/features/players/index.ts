export type { ListedPlayer } from './player-columns';
export { PlayerSelector } from './player-selector';
export { playersListState } from './players-list-state';
export { RosterEventsList, RosterPointsSummary } from './roster-points';
export { type ShownPlayer, showPlayerModal } from './show-player-modal';
