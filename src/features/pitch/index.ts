export { type PitchSlot, useSlotLabel } from './picked-player-slot';
export { RosterPitch, type RosterPitchProps } from './roster-pitch';
export { personIn, savedPlaces } from './saved-places';
