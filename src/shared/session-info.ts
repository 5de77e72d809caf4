// What the page knows of who is signed in: everything but the tokens.
export interface SessionInfo {
  /** Null while nobody is signed in. */
  userId: string | null;
  /** The game doesn't let them in before their account is verified. */
  needsVerification: boolean;
  /** The account service no longer knows them, though the game still does. */
  needsLogIn: boolean;
  /** The account service refused a sign-in because the account is closed, or suspended since and until then. */
  isClosed: boolean;
  isSuspended: boolean;
  suspendedAt: Date | null;
  suspendedUntil: Date | null;
  /** A back end no longer knew the user, who didn't sign out. */
  isEnded: boolean;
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
