export { showCreateRosterSheet } from './create-roster-sheet';
export { EnteredGamePage } from './entered-game-page';
export { RosterEditorPage } from './roster-editor-page';
export { RostersPage } from './rosters-page';
