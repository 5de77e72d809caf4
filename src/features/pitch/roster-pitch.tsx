// `RosterPitch` draws a team in its places on the track: to look at, to be picked, or to choose one of its players.
import { useCompetitionLook } from '../../foundation/season/competition-look';
import { type BoostedPlayers, boostersOn } from '../../shared/boosters';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { classNames } from '../../ui/kit/class-names';
import { useStableCallback } from '../../ui/kit/use-stable-callback';
import { PickedPlayerSlot, type PitchSlot, SlotSkeleton } from './picked-player-slot';
import { geometryFor, measuresOf, type PickedPlayerSlotSize, rowsOf, slotSizeFor } from './pitch-layout';
import styles from './roster-pitch.module.css';
import { Track } from './track';

interface RosterPitchProps {
  type: 'team' | 'lineup';
  /** Undefined while they are loading, and on a card that offers to create a team. */
  slots: readonly PitchSlot[] | undefined;
  /** `normal`: players can be taken out. `selectable`: one of them is ticked. */
  editable?: 'none' | 'normal' | 'selectable';
  /** By the width of the window when left out. */
  size?: PickedPlayerSlotSize;
  /** The index of the place for the next player. */
  selected?: number | null;
  /** The players whose points are multiplied. */
  boosted?: BoostedPlayers;
  enabled?: boolean;
  onTap?: (slot: PitchSlot) => void;
  onRemove?: (slot: PitchSlot) => void;
  canRemove?: (slot: PitchSlot) => boolean;
  /** With `selectable`: whether a place can be chosen. */
  isSelectable?: (slot: PitchSlot) => boolean;
  className?: string;
}

/** How many places are shown without `slots`. */
const SKELETON_SLOTS = 7;

export function RosterPitch(props: RosterPitchProps) {
  const { type, slots, editable = 'none', selected, enabled = true, className, boosted } = props;
  const { canRemove = () => true, isSelectable = () => true } = props;
  const tap = useStableCallback((slot: PitchSlot) => props.onTap?.(slot));
  const remove = useStableCallback((slot: PitchSlot) => props.onRemove?.(slot));
  const { pitchRows } = useCompetitionLook();
  const defaultSize = slotSizeFor(useBreakpoint());
  const size = props.size ?? defaultSize;
  const measures = measuresOf(geometryFor(type, size), editable !== 'none');
  const boosterOf = ({ player }: PitchSlot) => (player && boosted ? boostersOn(player.id, boosted).at(-1) : undefined);
  return (
    <div className={classNames(styles.pitch, className)} style={measures} data-size={size} aria-busy={!slots}>
      <Track />
      <div className={styles.grid}>
        {rowsOf(pitchRows, slots?.length ?? SKELETON_SLOTS).map((row) => (
          <div key={row.join()} className={styles.row}>
            {row.map((number) => {
              const slot = slots?.[number - 1];
              return slot ? (
                <PickedPlayerSlot
                  key={number}
                  slot={slot}
                  editable={editable}
                  size={size}
                  isOfLineup={type === 'lineup'}
                  isSelected={selected === slot.index}
                  booster={boosterOf(slot)}
                  enabled={enabled && (editable !== 'selectable' || isSelectable(slot))}
                  isDimmed={editable === 'selectable' && !isSelectable(slot)}
                  onTap={props.onTap && tap}
                  onRemove={editable === 'normal' && slot.player && canRemove(slot) ? remove : undefined}
                />
              ) : (
                <SlotSkeleton key={number} />
              );
            })}
          </div>
        ))}
      </div>
    </div>
  );
}
