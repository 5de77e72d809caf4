// The first page of getting verified, which later shows the result.

import { appSettings } from '../../foundation/app-settings';
import { navigate } from '../../foundation/navigation/navigation';
import { useExtra } from '../../foundation/navigation/page-extra';
import { useRemoteFlag } from '../../foundation/remote-settings';
import { signOut } from '../../foundation/sign-out';
import { currentSession } from '../../foundation/store/session';
import { operate, useModel } from '../../foundation/store/use-store';
import { useAccountText, useText } from '../../l10n';
import type { VerificationStatuses } from '../../models/account';
import { ActionButton } from '../../ui/kit/action-button';
import { showInfoDialog } from '../../ui/kit/confirm-dialog';
import { Icon } from '../../ui/kit/icon';
import { InfoBox } from '../../ui/kit/info-box';
import { KitButton } from '../../ui/kit/kit-button';
import { showSnackMessage } from '../../ui/kit/snacks';
import { ErrorState, LoadingState } from '../../ui/kit/states';
import { pageBeforeVerification, useNeedsVerification } from '../account-state';
import styles from './get-verified-page.module.css';
import { useStatusPoll } from './status-poll';
import { StepCard } from './step-card';
import { openStep, steps } from './steps';

/**
 * Picks one of three views by the account's current status. An account that is at hand takes
 * precedence over the state of the request, so the error with its retry button appears only while
 * there is no account to show.
 */
export function GetVerifiedPage() {
  const { model: account, ...request } = useModel('account', null);
  const status = account?.status.current;
  // Runs before the branches below, as hooks must run on each render. While the account is
  // missing, `status` is undefined, which counts as not verified.
  useStatusPoll(status === 'verified');
  if (account) {
    if (status === 'verified') return <Verified />;
    // All other statuses, 'rejected' among them, lead to the entry, where the user can start with
    // step 1.
    return status === 'submitted' || status === 'is_verifying' ? <Pending /> : <Entry status={account.status} />;
  }
  return (
    <StepCard step={0}>
      {request.status === 'error' ? <ErrorState onRetry={request.refresh} /> : <LoadingState />}
    </StepCard>
  );
}

function Entry({ status }: { status: VerificationStatuses }) {
  const t = useAccountText();
  // If verification is needed, the benefits are the text of the card itself. Otherwise the card
  // has a general text, and a second button opens the benefits in a dialog.
  const isVerificationNeeded = useNeedsVerification();
  const showBenefits = () =>
    void showInfoDialog({
      title: t('benefitsOfVerification'),
      message: t('aboutBenefits'),
      closeLabel: t('okUnderstood'),
    });
  return (
    <StepCard step={0}>
      {status.current === 'rejected' && <Rejection status={status} />}
      <p>{t(isVerificationNeeded ? 'aboutBenefits' : 'aboutGettingVerified')}</p>
      <KitButton size="lg" expanded label={t('verifyAccount')} onPress={() => void openStep(1)} />
      {!isVerificationNeeded && (
        <KitButton kind="text" expanded label={t('benefitsOfVerification')} onPress={showBenefits} />
      )}
    </StepCard>
  );
}

/** Names the rejected steps, if the service reports any. */
function Rejection({ status }: { status: VerificationStatuses }) {
  const t = useAccountText();
  // Each step names the field that holds its own verdict, so the labels come out in the order of
  // the steps. If no step is marked as rejected, the list is empty and a general text is shown.
  const refused = steps.filter((step) => status[step.status] === 'rejected').map(({ label }) => t(label));
  return (
    <InfoBox tone="negative">
      {refused.length ? t('whyStepsRejected', { steps: refused.join(', ') }) : t('whyRejected')}
    </InfoBox>
  );
}

/**
 * Leads back to the page that the user came from before the verification, if one was remembered,
 * and otherwise to the index.
 */
function Verified() {
  const [t, app] = [useAccountText(), useText()];
  const isGameHeld = useIsGameHeld();
  const location = useExtra(pageBeforeVerification);
  const goOn = async () => {
    // The session can still say that verification is needed although the account is verified, so
    // it is renewed before leaving. A failed renewal is swallowed here, because the next line
    // reads the session again and decides by its state.
    if (currentSession()?.needsVerification) await operate('renewSession', null).catch(() => undefined);
    // The user stays on this page and can press the button again for another attempt.
    if (currentSession()?.needsVerification) return showSnackMessage(t('cannotAnswer'), 'failure');
    // `location` supplies both the name of the route and its target. Without it, the name falls
    // back to 'index' and the target is undefined.
    await navigate(location?.name ?? 'index', location);
  };
  const label = location?.name === 'zk/withdraw' ? app('withdraw') : t('playNow');
  return (
    <StepCard title={t('congratulations')}>
      <Icon name="verified" size={64} className={styles.verified} />
      <p>{t('aboutVerified')}</p>
      {isGameHeld ? <CloseButton /> : <ActionButton size="lg" expanded label={label} onAction={goOn} />}
    </StepCard>
  );
}

function Pending() {
  const t = useAccountText();
  const isGameHeld = useIsGameHeld();
  // A user who may not play before being verified gets a button to log out in place of the way
  // back.
  const mayPlay = !useNeedsVerification();
  return (
    <StepCard title={t('verificationInProgress')}>
      <Icon name="upcoming" size={64} className={styles.pending} />
      <p>{t('aboutVerificationInProgress')}</p>
      {isGameHeld ? (
        <CloseButton />
      ) : mayPlay ? (
        <KitButton size="lg" expanded label={t('returnTo', { app: appSettings.get('name', 'text') })} onPress={leave} />
      ) : (
        <KitButton kind="outlined" size="lg" expanded label={t('logOut')} onPress={signOut} />
      )}
    </StepCard>
  );
}

/** While the game is held back, there is nothing to play yet: the only button is "Close". */
const useIsGameHeld = () => useRemoteFlag('holdingScreen.isEnabled');

const leave = () => void navigate('index');

function CloseButton() {
  const t = useText();
  return <KitButton size="lg" expanded label={t('close')} onPress={leave} />;
}
