import type { Game } from '../../models/game';
import { lazyComponent } from '../../ui/kit/lazy-component';

export { enterWithCode } from './enter-with-code';
export { GameEntryButton, GamePrizesButton } from './game-entry-button';
export { checkSeasonEntryLimit, openGameEntry } from './open-game-entry';
export { entryCountText } from './save-entries';
export { useEntryBlocker, useHasNoTeam } from './use-entry-blocker';

export const RosterPreview = lazyComponent(async () => (await import('./roster-preview')).RosterPreview);

/** Changes the user's favourite team, or country, and with it the league. The code is loaded on demand. */
export const changeTeamLeague = async (game: Pick<Game, 'teamId'>) =>
  (await import('./change-league')).changeTeamLeague(game);
export const changeCountryLeague = async () => (await import('./change-league')).changeCountryLeague();
