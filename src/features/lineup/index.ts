export { showCreateRosterSheet } from './create-roster-sheet';
export { saveFavouriteTeam } from './favourite-team';
export { type FavouriteTeamChoice, FavouriteTeamSheet } from './favourite-team-sheet';
export { slotsOf } from './picks';
export { RosterEditorPage } from './roster-editor-page';
