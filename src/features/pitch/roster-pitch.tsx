// `RosterPitch` draws a team in its places on the track: to look at, to be picked, or to choose one of its players.
import type { ReadRow } from '../../data/reads';
import type { PitchPosition } from '../../models/pitch-position';
import { playerShortName } from '../../shared/players';
import { FormationGrid } from '../../ui/kit/formation-grid';
import { PriceLabel } from '../../ui/kit/price-label';

/** A place of a team, with the player who fills it. */
export interface PitchSlot {
  /** From 0, over the whole team. */
  index: number;
  position: PitchPosition;
  player: NonNullable<ReadRow<'roster'>['pickedPlayers'][number]['player']> | null;
  score?: number;
}

export interface RosterPitchProps {
  type: 'team' | 'lineup';
  /** Missing while they are loading. */
  slots: readonly PitchSlot[] | undefined;
  /** `normal`: players can be taken out. `selectable`: one of them is ticked. */
  editable?: 'none' | 'dense' | 'normal' | 'selectable';
  size?: 'small' | 'normal' | 'medium';
  /** The index of the place that the next player is meant for. */
  selected?: number | null;
  /** The ids of the players whose points are multiplied. */
  turboPlayerId?: string | null;
  megaPlayerId?: string | null;
  enabled?: boolean;
  onTap?: (slot: PitchSlot) => void;
  onRemove?: (slot: PitchSlot) => void;
  /** Whether a player may be taken out. */
  canRemove?: (slot: PitchSlot) => boolean;
  /** Whether a place may be chosen. */
  isSelectable?: (slot: PitchSlot) => boolean;
}

const rows = [
  [0, 1, 2],
  [3, 4],
  [5, 6],
];

export function RosterPitch({ slots, onTap }: RosterPitchProps) {
  return (
    <FormationGrid rows={rows}>
      {(index) => {
        const slot = slots?.[index];
        return slot ? (
          <button type="button" onClick={() => onTap?.(slot)}>
            {slot.player ? playerShortName(slot.player) : slot.position.name}
            {slot.player && <PriceLabel amount={slot.player.price} />}
          </button>
        ) : null;
      }}
    </FormationGrid>
  );
}
