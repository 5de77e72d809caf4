export { PickedPlayerSlot, type PitchSlot, useSlotLabel } from './picked-player-slot';
export { geometryFor, measuresOf } from './pitch-layout';
export { PlayerTile } from './player-tile';
export { RosterPitch } from './roster-pitch';
export { playerOf, savedPlaces } from './saved-places';
