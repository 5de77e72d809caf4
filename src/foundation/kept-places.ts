// What a tab knows of each visited place, by how many places of the app lie before it. A reload keeps it, and a phone that throws the
// page away for its camera.

export function recallPlaces<Value>(storedAs: string): Map<number, Value> {
  try {
    return new Map(JSON.parse(sessionStorage.getItem(storedAs) ?? '[]'));
  } catch {
    return new Map();
  }
}

export function storePlaces(storedAs: string, places: ReadonlyMap<number, unknown>) {
  try {
    sessionStorage.setItem(storedAs, JSON.stringify([...places]));
  } catch {}
}
