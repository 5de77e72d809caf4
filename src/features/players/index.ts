export { InMyTeamsBadge } from './in-my-teams-badge';
export type { ListedPlayer } from './player-columns';
export { PlayerFollowToggle } from './player-follow-toggle';
export { PlayerSelector } from './player-selector';
export { type PlayersQuery, playersListState, queryOf } from './players-list-state';
export { RosterEventsList, RosterPointsSummary } from './roster-points';
export { type ShownPlayer, showPlayerModal } from './show-player-modal';
