export { type PitchSlot, RosterPitch, type RosterPitchProps } from './roster-pitch';
