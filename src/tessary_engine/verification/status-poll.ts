// Keeps up with the checks of the account while the user waits for them.
import { useEffect } from 'react';
import { appSettings } from '../../foundation/app-settings';
import { operate } from '../../foundation/use-store';
import { callThrottleFor } from '../../shared/call-throttle';

const POLL_MS = 60_000;

/** Without an answer, the next look may have one. */
const checkStatus = () =>
  callThrottleFor('verification-check-status', () => operate('checkVerification', null).catch(() => undefined)).run();

/** Asks when the page is opened, and once a minute until the account is verified. */
export function useStatusPoll(isVerified: boolean) {
  useEffect(() => void checkStatus(), []);
  useEffect(() => {
    if (isVerified || !appSettings.get('tessary.embedded', 'flag', false)) return;
    const timer = setInterval(checkStatus, POLL_MS);
    return () => clearInterval(timer);
  }, [isVerified]);
}
