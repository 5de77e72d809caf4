// Says that a mail with a link is on its way to a new user, and sends it again at a tap.
import { useEffect, useState } from 'react';
import type { Credentials } from '../../data/calls/first-account-calls';
import { useStepBack } from '../../foundation/navigation/back';
import { operate } from '../../foundation/store/use-store';
import { useAccountText, useKitText } from '../../l10n';
import { fetchCaptchaToken } from '../../platform/captcha';
import { now } from '../../shared/clock';
import { watchCountdown } from '../../ui/kit/countdown-clock';
import { Icon } from '../../ui/kit/icon';
import { KitButton } from '../../ui/kit/kit-button';
import { showSnackMessage } from '../../ui/kit/snacks';
import { refusalOf } from '../form/form';
import styles from './sign-in.module.css';
import { SignInPanel } from './sign-in-panel';

/**
 * Counts from a successful resend. The sign-up's own mail doesn't start it, so the button is there
 * at once on the first visit.
 */
const RESEND_PAUSE_MS = 25_000;

/** Outlives the panel, so that leaving it and coming back doesn't shorten the pause. */
let nextResendAt = 0;

/**
 * The back step, the close button and the button at the bottom all end in onReturn; the panel
 * itself never navigates.
 */
export function VerificationMailSent({ credentials, onReturn }: { credentials: Credentials; onReturn: () => void }) {
  const t = useAccountText();
  useStepBack(onReturn);
  return (
    <SignInPanel title={t('verifyYourEmail')} lead={t('verifyYour')} onClose={onReturn}>
      <div className={styles.notice}>
        <span className={styles.ring}>
          <Icon name="email" size={24} />
        </span>
        <p>{t('verificationMailSent', { email: credentials.email })}</p>
      </div>
      <Resend credentials={credentials} />
      <KitButton kind="text" variant="accent" label={t('returnToLogin')} onPress={onReturn} />
    </SignInPanel>
  );
}

function Resend({ credentials }: { credentials: Credentials }) {
  const [t, kit] = [useAccountText(), useKitText()];
  const [isBusy, setBusy] = useState(false);
  // A copy of nextResendAt in the state: a change of the module's variable alone would neither
  // render again nor restart the countdown.
  const [pauseEnd, setPauseEnd] = useState(nextResendAt);
  // Read from the clock at once, so a panel opened again during the pause doesn't flash the
  // button.
  const [isPaused, setPaused] = useState(nextResendAt > now());
  // Runs again with each new pauseEnd, and brings the button back once no time remains.
  useEffect(() => watchCountdown(pauseEnd, (remaining) => setPaused(remaining > 0)), [pauseEnd]);

  const resend = async () => {
    setBusy(true);
    try {
      const captchaToken = await fetchCaptchaToken('resend_email_verification');
      await operate('resendVerificationEmail', { ...credentials, captchaToken });
      // Reached only if the service has accepted: a failed try leaves the button usable. With
      // now() at 100,000, the next resend is possible at 125,000.
      nextResendAt = now() + RESEND_PAUSE_MS;
      setPauseEnd(nextResendAt);
      // Hides the button right away, without waiting for the countdown to report.
      setPaused(true);
    } catch (error) {
      // The message may be missing; then nothing is shown.
      const { message } = refusalOf(error, {}, { noAnswer: t('noAnswer'), failed: kit('somethingWentWrong') });
      if (message) showSnackMessage(message, 'failure');
    } finally {
      setBusy(false);
    }
  };

  // As a status, the line is read out by screen readers when its text changes from one question to
  // the other.
  return (
    <p className={styles.resend} role="status">
      {isPaused ? t('mailResent') : t('noMailArrived')}
      {!isPaused && <KitButton kind="text" label={t('resend')} busy={isBusy} onPress={() => void resend()} />}
    </p>
  );
}
