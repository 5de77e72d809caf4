import type { Game } from '../../models/game';
import { part } from '../../ui/kit/part';

export { enterWithCode } from './enter-with-code';
export { GameEntryButton, GamePrizesButton } from './game-entry-button';
export { checkSeasonEntryLimit, openGameEntry } from './open-game-entry';
export { countOf } from './save-entries';
export { useBarrier, useHasNoTeam } from './use-barrier';

export const RosterFace = part(async () => (await import('./roster-face')).RosterFace);

/** Each changes the user's own league of that kind; fetched when it is asked for. */
export const changeTeamLeague = async (game: Pick<Game, 'teamId'>) =>
  (await import('./change-league')).changeTeamLeague(game);
export const changeCountryLeague = async () => (await import('./change-league')).changeCountryLeague();
