// When the creator of a game may upload a picture for it.
import type { Game } from '../../models/game';
import type { Season } from '../../models/season';

/** A game that takes fewer entries than the season requires has to be full. */
export function uploadRule(
  { rostersCount, rostersLimit }: Pick<Game, 'rostersCount' | 'rostersLimit'>,
  { lineupsRequiredForCustomImages: required }: Pick<Season, 'lineupsRequiredForCustomImages'>,
) {
  const needsFullGame = rostersLimit !== null && rostersLimit <= required;
  const threshold = needsFullGame ? rostersLimit : required;
  return { threshold, needsFullGame, isAllowed: rostersCount >= threshold };
}
