// What the page knows of the session, without its tokens.

/** A withdrawal that waits for the code from its mail. The account service doesn't report it, so this browser remembers it. */
export interface OpenWithdrawal {
  userId: string;
  /** In hundredths. */
  amount: number;
  /** By the service's clock, in milliseconds: transactions up to then can't be this withdrawal. */
  since: number;
  /** The service has sent the code. If false, the request may not have arrived. */
  isRequested: boolean;
  /** The code was sent to the service, which may have accepted it or not. */
  isUncertain: boolean;
}

export interface SessionInfo {
  /** Null while signed out. */
  userId: string | null;
  /** The game needs a verified account, which this one isn't yet. */
  needsVerification: boolean;
  /** The account service has ended its session, though the game's goes on. */
  needsSignIn: boolean;
  /** The account is closed, or suspended from `suspendedAt` to `suspendedUntil`. The user has just done that, or a sign-in was refused. */
  isClosed: boolean;
  isSuspended: boolean;
  suspendedAt: Date | null;
  suspendedUntil: Date | null;
  /** A back end has ended the session: the user didn't sign out. */
  isEnded: boolean;
  /** Null if there is none. Undefined until the worker has reported the session. */
  withdrawal?: OpenWithdrawal | null;
  /** The last change of the session was made in another tab, or before the app was opened. */
  wasChangedElsewhere: boolean;
}

export const signedOut: SessionInfo = {
  userId: null,
  needsVerification: false,
  needsSignIn: false,
  isClosed: false,
  isSuspended: false,
  suspendedAt: null,
  suspendedUntil: null,
  isEnded: false,
  wasChangedElsewhere: false,
};

/** The last sign-in or sign-out in this browser. The page keeps it in case the worker can't store the session. */
export interface SessionNote {
  /** Null after a sign-out. */
  userId: string | null;
  /** A back end has ended the session. */
  isEnded: boolean;
  /** The time of the sign-in or sign-out, in milliseconds since 1970. */
  since: number;
  /** The latest expiry of any session so far. One stored without `since`, by an earlier release, is outdated unless it ends later. */
  lastEnd: number;
}
