// What a tab knows of each visited place, by how many places of the app lie before it. A reload keeps it, and a phone that throws the
// page away for its camera.
import { forTab } from '../platform/storage';

export function recallPlaces<Value>(storedAs: string): Map<number, Value> {
  try {
    return new Map(forTab.find<[number, Value][]>(storedAs));
  } catch {
    return new Map(); // it is no list of places
  }
}

export const storePlaces = (storedAs: string, places: ReadonlyMap<number, unknown>) =>
  forTab.keep(storedAs, [...places]);
