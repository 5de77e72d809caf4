// When the creator of a game may upload a picture for it, and which ones.
import type { AppTextKey } from '../../l10n';
import type { Game } from '../../models/game';
import type { Season } from '../../models/season';

/** A game that takes fewer entries than the season asks for needs to be full. */
export function uploadRule(
  { rostersCount, rostersLimit }: Pick<Game, 'rostersCount' | 'rostersLimit'>,
  { lineupsRequiredForCustomImages: required }: Pick<Season, 'lineupsRequiredForCustomImages'>,
) {
  const isWhenFull = rostersLimit !== null && rostersLimit <= required;
  const threshold = isWhenFull ? rostersLimit : required;
  return { threshold, isWhenFull, isAllowed: rostersCount >= threshold };
}

export const imageTypes = ['image/jpeg', 'image/png'];
const MOST_BYTES = 512 * 1024;

export function imageFault({ type, size }: Pick<File, 'type' | 'size'>): AppTextKey | undefined {
  if (!imageTypes.includes(type)) return 'imageWrongType';
  return size > MOST_BYTES ? 'imageTooLarge' : undefined;
}
