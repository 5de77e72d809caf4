// Notes who was the last to sign in or out in this browser. Only a page can keep it, and it is there when the worker's own store
// fails: nobody may find themselves signed in as somebody who has left.
import { forAllTabs } from '../platform/storage';
import type { SessionNote } from '../shared/session-info';

const STORED_AS = 'signed-in';

export const readNote = () => forAllTabs.find<SessionNote>(STORED_AS);

/** Unless another tab knows better. */
export function keepNote(note: SessionNote | undefined) {
  if (!note || note.since <= (readNote()?.since ?? 0)) return;
  forAllTabs.keep(STORED_AS, undefined); // where there is no room, none is better than one that has passed
  forAllTabs.keep(STORED_AS, note);
}

export const onOtherNote = (listener: (note: SessionNote) => void) =>
  window.addEventListener('storage', ({ key }) => {
    const note = key === STORED_AS && readNote();
    if (note) listener(note);
  });
