export { RosterEditorPage } from './roster-editor-page';
