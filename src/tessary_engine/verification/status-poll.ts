// Polls the account's status while the user waits to be verified.
import { useEffect } from 'react';
import { appSettings } from '../../foundation/app-settings';
import { operate } from '../../foundation/store/use-store';
import { callThrottleFor } from '../../shared/call-throttle';

const POLL_MS = 60_000;

/** A failure is ignored: the next check may succeed. */
const checkStatus = () =>
  callThrottleFor('verification-check-status', () => operate('checkVerification', null).catch(() => undefined)).run();

/** Checks when the page opens and, with `tessary.embedded`, once a minute until the account is verified. */
export function useStatusPoll(isVerified: boolean) {
  useEffect(() => void checkStatus(), []);
  useEffect(() => {
    if (isVerified || !appSettings.get('tessary.embedded', 'flag', false)) return;
    const timer = setInterval(checkStatus, POLL_MS);
    return () => clearInterval(timer);
  }, [isVerified]);
}
