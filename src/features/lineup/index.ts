export { showCreateRosterSheet } from './create-roster-sheet';
export { EnteredGamePage } from './entered-game-page';
export { saveFavouriteTeam } from './favourite-team';
export { type FavouriteTeamChoice, FavouriteTeamSheet } from './favourite-team-sheet';
export { slotsOf } from './picks';
export { RosterEditorPage } from './roster-editor-page';
