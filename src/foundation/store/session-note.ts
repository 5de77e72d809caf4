// Notes the last sign-in or sign-out of this browser in `localStorage`, which a worker can't use. If the worker's own store fails, the
// note keeps a user who has signed out from being signed in again.
import { forAllTabs } from '../../platform/storage';
import type { SessionNote } from '../../shared/session-info';

const STORED_AS = 'signed-in';

export const readSessionNote = () => forAllTabs.find<SessionNote>(STORED_AS);

/** Keeps the stored note if that is newer. */
export function keepNote(note: SessionNote | undefined) {
  if (!note || note.since <= (readSessionNote()?.since ?? 0)) return;
  forAllTabs.keep(STORED_AS, undefined); // if the storage is full, no note is better than an outdated one
  forAllTabs.keep(STORED_AS, note);
}

export const onNoteOfOtherTab = (listener: (note: SessionNote) => void) =>
  window.addEventListener('storage', ({ key }) => {
    const note = key === STORED_AS && readSessionNote();
    if (note) listener(note);
  });
