// `showPlayerModal` shows all about a player over the page, from any row or tile that names him. It opens with the data of the row.
import type { ReactNode } from 'react';
import type { ShownRoster } from '../../foundation/season/shown-roster';
import { type OverlayScreen, showAppModal } from '../../ui/kit/overlays';
import { PlayerModal } from './player-modal';
import type { ShownPlayer } from './shown-player';

interface PlayerModalOptions {
  /** What the page is about: "team" or "lineup". */
  kind?: string;
  /** The game period whose points are shown first. By default, or if it hasn't begun, those of the season are. */
  gamePeriodId?: string;
  /** The team that the panel is opened from, if its game period has begun: the panel shows what its boosters add. */
  roster?: ShownRoster;
  /** What can be done with the player here. `useCloseOverlay` closes the modal around it. */
  footer?: ReactNode;
  /** From `useThisScreen()`, for a footer that reads the state of its screen. */
  screen?: OverlayScreen;
}

/** Slides up on a phone, where a thumb reaches it, and stands in the middle of a large window. */
export const showPlayerModal = (player: ShownPlayer, { screen, ...props }: PlayerModalOptions = {}) =>
  showAppModal(() => <PlayerModal player={player} {...props} />, {
    name: 'PlayerModal',
    sheet: innerWidth < 768 || innerHeight < 480,
    screen,
  });
