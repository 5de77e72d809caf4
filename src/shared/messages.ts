// Everything that the page and the worker say to each other.
import type { ErrorRecord } from './errors';
import type { Shape } from './rows';
import type { SessionInfo, SessionNote } from './session-info';
import type { AppSettings } from './settings';

/** Whether a read is refreshed from the back end behind the screen, or shows what the cache holds and no more. */
export type DataStrategy = 'localDataFirst' | 'localDataOnly';

/** A running game period whose points a screen shows. */
export interface LivePeriod {
  competitionUuid: string;
  seasonUuid: string;
  gamePeriodId: string;
  /** For a screen of the whole season, whose totals go along. */
  isOverall: boolean;
  /** After how many seconds the season wants to be asked again, if it says so. */
  interval?: number;
}

export type ToWorker =
  /** The first message: the app's settings are a part of the page alone, as is the note of who was signed in last. */
  | ({ type: 'settings'; note?: SessionNote } & Pick<AppSettings, 'map' | 'application'>)
  /** Another tab has left it. */
  | { type: 'note'; note: SessionNote }
  | { type: 'read'; id: number; name: string; args: unknown; strategy?: DataStrategy }
  | { type: 'refresh' | 'stop'; id: number }
  | { type: 'call'; id: number; name: string; args: unknown }
  | { type: 'front'; inFront: boolean }
  /** All whose points are shown now. */
  | { type: 'live'; periods: readonly LivePeriod[] }
  | { type: 'language'; language: string }
  /** The proof that the app is genuine, which only a page can get. */
  | { type: 'attestation'; token: string };

export type ToPage =
  /** The JSON text of a `ListChange`. With the first one come the shape, and whether the cache remembers the last visit. */
  | { type: 'rows'; id: number; change: string; shape?: Shape; isPersistent?: boolean }
  | { type: 'state'; id: number; state: ReadState }
  | { type: 'done'; id: number; result: unknown }
  /** How much of a call is done, from 0 to 1. */
  | { type: 'progress'; id: number; share: number }
  | { type: 'failed'; id: number; error: ErrorRecord }
  /** Who is signed in, at the start and after each change, and what the page should note of it. */
  | { type: 'session'; session: SessionInfo; note?: SessionNote }
  /** A failure that no screen asked about: the user must know of it, or those who mend the app. */
  | { type: 'report'; error: ErrorRecord; isForUser: boolean }
  /** The worker can't do its work, since its cache doesn't open. */
  | { type: 'broken'; error: ErrorRecord }
  /** The clock was moved, see `shiftClock`. */
  | { type: 'clock'; offset: number };

/** How a read's refresh from the back end is going. */
export interface ReadState {
  isFetching: boolean;
  /** True once the back end has answered, so that an empty list is known to be empty. */
  isFetched: boolean;
  error?: ErrorRecord;
}
