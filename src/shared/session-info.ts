// What the page knows of who is signed in: everything but the tokens.

/** A withdrawal that waits for the code from its mail. The account service tells nobody of it, so this browser remembers. */
export interface OpenWithdrawal {
  userId: string;
  /** In hundredths. */
  amount: number;
  /** By the service's clock, in milliseconds: a transaction that is no later isn't this withdrawal. */
  since: number;
  /** The code is in the mail; or else nobody knows whether the request has arrived. */
  isRequested: boolean;
  /** Nobody knows whether its code was accepted. */
  isUncertain: boolean;
}

export interface SessionInfo {
  /** Null while nobody is signed in. */
  userId: string | null;
  /** The game doesn't let them in before their account is verified. */
  needsVerification: boolean;
  /** The account service no longer knows them, though the game still does. */
  needsSignIn: boolean;
  /** The account service refused a sign-in because the account is closed, or suspended since and until then. */
  isClosed: boolean;
  isSuspended: boolean;
  suspendedAt: Date | null;
  suspendedUntil: Date | null;
  /** A back end no longer knew the user, who didn't sign out. */
  isEnded: boolean;
  /** The user's own, or null; absent as long as nobody has looked. */
  withdrawal?: OpenWithdrawal | null;
  /** It happened in another tab of the browser, or before the app was opened. */
  isFromElsewhere: boolean;
}

/** Which log-in or log-out was the last in this browser. The page keeps it, in case that a worker can't store the session. */
export interface SessionNote {
  /** Null for nobody. */
  userId: string | null;
  /** They didn't sign out. */
  isEnded: boolean;
  since: number;
  /** The latest end of any session so far: one that an earlier release has stored, without its beginning, is newer if it ends later. */
  lastEnd: number;
}
