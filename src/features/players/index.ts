export { PlayerSelector } from './player-selector';
