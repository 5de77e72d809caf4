// Whether the lobby and "My Games" show games as tiles or as rows.
import { saveSetting, useSetting } from '../../foundation/settings';
import type { GamesLayout } from './game-card';

const KEY = 'preferred_games_layout_mode';

/** Tiles by default. */
export function useGamesLayout(): GamesLayout {
  const stored = useSetting(KEY) ?? 'grid';
  return stored === 'grid' ? 'grid' : 'list';
}

export const otherLayout = (layout: GamesLayout): GamesLayout => (layout === 'grid' ? 'list' : 'grid');
export const saveGamesLayout = (layout: GamesLayout) => saveSetting(KEY, layout);
