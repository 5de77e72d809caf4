// Notes who was the last to sign in or out in this browser. Only a page can keep it, and it is there when the worker's own store
// fails: nobody may find themselves signed in as somebody who has left.
import type { SessionNote } from '../shared/session-info';

const STORED_AS = 'signed-in';

// A browser that keeps nothing has to do without.

export function readNote(): SessionNote | undefined {
  try {
    return JSON.parse(localStorage.getItem(STORED_AS) ?? 'null') ?? undefined;
  } catch {
    return undefined;
  }
}

/** Unless another tab knows better. */
export function keepNote(note: SessionNote | undefined) {
  if (!note || note.since <= (readNote()?.since ?? 0)) return;
  try {
    localStorage.removeItem(STORED_AS); // where there is no room, none is better than one that has passed
    localStorage.setItem(STORED_AS, JSON.stringify(note));
  } catch {}
}

export const onOtherNote = (listener: (note: SessionNote) => void) =>
  window.addEventListener('storage', ({ key }) => {
    const note = key === STORED_AS && readNote();
    if (note) listener(note);
  });
