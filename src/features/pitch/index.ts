export type { PitchSlot } from './picked-player-slot';
export { RosterPitch, type RosterPitchProps } from './roster-pitch';
