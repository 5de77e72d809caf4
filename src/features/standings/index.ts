export { StandingsView } from './standings';
