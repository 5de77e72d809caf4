// `PlayerTile` shows a player outside of the pitch as he looks on it.
import type { MultiplierKind } from '../../shared/boosters';
import { PickedPlayerSlot, type PitchSlot } from './picked-player-slot';
import { geometryFor, measuresOf } from './pitch-layout';

interface PlayerTileProps {
  player: NonNullable<PitchSlot['player']>;
  booster?: MultiplierKind;
  /**
   * Required, because the tile's own label would call every player number 1: the slot below has
   * index 0.
   */
  label: string;
  onTap?: () => void;
}

const size = 'small';
const geometry = geometryFor('team', size);
/**
 * Drops the room that a tile has around its card on the pitch: 66 by 80 instead of 66 by 100.
 */
const measures = measuresOf({ ...geometry, tile: geometry.card }, false);
/**
 * The empty slug also means that the picture gets a helmet's proportions.
 */
const unknownPosition = { id: '', slug: '', name: '', abbreviation: '' };

export const PlayerTile = ({ player, ...props }: PlayerTileProps) => (
  <div style={measures}>
    <PickedPlayerSlot
      slot={{ index: 0, position: { ...(player.pitchPosition ?? unknownPosition), isFlex: false }, player }}
      editable="none"
      size={size}
      {...props}
    />
  </div>
);
