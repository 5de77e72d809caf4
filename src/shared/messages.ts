// The messages between the page and the worker.
import type { ErrorRecord } from './errors';
import type { Shape } from './rows';
import type { SessionInfo, SessionNote } from './session-info';
import type { AppSettings } from './settings';

/** Whether a read is also refreshed from the back end, or only shows the cache. */
export type DataStrategy = 'localDataFirst' | 'localDataOnly';

/** A running game period whose points a screen shows. */
export interface LivePeriod {
  competitionUuid: string;
  seasonUuid: string;
  gamePeriodId: string;
  /** The screen shows the whole season: its totals are updated, too. */
  isOverall: boolean;
  /** The season's polling interval in seconds, if it has one. */
  interval?: number;
}

export type ToWorker =
  /** The first message: only the page has the app's settings, and the note about the last sign-in or sign-out. */
  | ({ type: 'settings'; note?: SessionNote } & Pick<AppSettings, 'map' | 'application'>)
  /** Another tab has changed the note. */
  | { type: 'note'; note: SessionNote }
  | { type: 'read'; id: number; name: string; args: unknown; strategy?: DataStrategy }
  | { type: 'refresh' | 'stop'; id: number }
  | { type: 'call'; id: number; name: string; args: unknown }
  /** Whether the tab is visible. A hidden one stops polling, and lets other tabs have the cache's file. */
  | { type: 'front'; inFront: boolean }
  /** All game periods whose points are shown now. */
  | { type: 'live'; periods: readonly LivePeriod[] }
  | { type: 'language'; language: string }
  /** The proof that the app is genuine, which only a page can get. */
  | { type: 'attestation'; token: string };

export type ToPage =
  /** `change` is the JSON text of a `ListChange`. Only the first has `shape` and `isPersistent`: whether the cache outlives the page. */
  | { type: 'rows'; id: number; change: string; shape?: Shape; isPersistent?: boolean }
  | { type: 'state'; id: number; state: ReadState }
  | { type: 'done'; id: number; result: unknown }
  /** How much of a call is done, from 0 to 1. */
  | { type: 'progress'; id: number; share: number }
  | { type: 'failed'; id: number; error: ErrorRecord }
  /** The session at the start and after each change, and the note that the page should keep. */
  | { type: 'session'; session: SessionInfo; note?: SessionNote }
  /** A failure for the user, whatever the page shows, or else for the developers. */
  | { type: 'report'; error: ErrorRecord; isForUser: boolean }
  /** The worker can't do its work, since its cache doesn't open. */
  | { type: 'broken'; error: ErrorRecord }
  /** The clock was moved, see `shiftClock`. */
  | { type: 'clock'; offset: number };

/** How a read's refresh from the back end is going. */
export interface ReadState {
  isFetching: boolean;
  /** True once an empty list is known to be empty: the back end has answered, or only the cache is read. */
  isFetched: boolean;
  error?: ErrorRecord;
}
