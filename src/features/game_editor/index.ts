export { GameEditorPage } from './game-editor-page';
