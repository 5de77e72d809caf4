// `showPlayerModal` shows all about a player over the page, from any row or tile that names him. It opens with what the row knows.
import type { ReactNode } from 'react';
import type { ShownRoster } from '../../foundation/shown-roster';
import { type OverlayScreen, showAppModal } from '../../ui/kit/overlays';
import type { ShownPlayer } from './listed-player';
import { PlayerModal } from './player-modal';

interface PlayerModalOptions {
  /** With what the game around it is played: "team", "lineup" and so on. */
  kind?: string;
  /** Whose points to show first; those of the season when left out, or when it hasn't begun. */
  gamePeriodId?: string;
  /** The team that he is opened from, if it has begun: his card tells what its boosters add. */
  roster?: ShownRoster;
  /** What can be done with the player here. `useCloseOverlay` closes the modal around it. */
  footer?: ReactNode;
  /** From `useThisScreen()`, for a footer that reads the state of its screen. */
  screen?: OverlayScreen;
}

/** Slides up on a phone, where a thumb reaches it, and stands in the middle of a large window. */
export const showPlayerModal = (player: ShownPlayer, { screen, ...about }: PlayerModalOptions = {}) =>
  showAppModal(() => <PlayerModal player={player} {...about} />, {
    name: 'PlayerModal',
    sheet: innerWidth < 768 || innerHeight < 480,
    screen,
  });
