// The form for a new account. As a rule, it doesn't sign the user in: the service sends a mail first.

import { appSettings } from '../../foundation/app-settings';
import { navigate } from '../../foundation/navigation/navigation';
import { operate } from '../../foundation/store/use-store';
import { useAccountText } from '../../l10n';
import { fetchCaptchaToken } from '../../platform/captcha';
import { RequestException } from '../../shared/errors';
import { FormView } from '../form/form-view';
import { forms } from '../forms';
import type { SignInFormProps } from './authentication-page';
import { redirectIfBarred } from './redirect-if-barred';
import styles from './sign-in.module.css';
import { SignInLink, SignInPanel } from './sign-in-panel';
import { signInWith } from './sign-in-with';

/**
 * A submit ends in one of three ways: onUnconfirmed gets the credentials, findOwnAccount signs the
 * user in, or an error is thrown back to the form.
 */
export function SignUp({ isFocused, draft, onUnconfirmed }: SignInFormProps) {
  const t = useAccountText();
  return (
    <SignInPanel
      title={t('signUp')}
      lead={t('createYour')}
      intro={t('aboutTessary')}
      onClose={() => void navigate('login')}
    >
      <FormView
        form={forms.signUp}
        action={t('signUp')}
        draft={draft}
        isFocused={isFocused}
        onSubmit={async ({ email, password, ...person }) => {
          // The form's fields have snake_case names, while the operation takes camelCase ones.
          const { first_name: firstName, last_name: lastName, born_at: bornAt } = person;
          const details = { firstName, lastName, bornAt, marketingConsent: person.marketing_consent };
          // Stands before the try, so a failure here goes straight to the form and can't be taken
          // for a refused address.
          const captchaToken = await fetchCaptchaToken('signup');
          try {
            await redirectIfBarred(operate('signUp', { email, password, captchaToken, ...details }));
            onUnconfirmed({ email, password });
          } catch (error) {
            // Only a refusal that names the email field may mean a taken address. Any other error
            // goes to the form as it is.
            if (!(error instanceof RequestException && error.errors.email)) throw error;
            // If the account exists but its address is unconfirmed, signInWith calls onUnconfirmed
            // itself and resolves, so the user gets to the same place as after a fresh sign-up.
            await findOwnAccount(error, () => signInWith({ email, password }, onUnconfirmed));
          }
        }}
      >
        <Terms />
      </FormView>
      <SignInLink to="login" question={t('alreadyHaveTessary')}>
        {t('logIn')}
      </SignInLink>
    </SignInPanel>
  );
}

/** A taken address may belong to the user's own new account, if the answer to an earlier try was lost: then, signing in works. */
async function findOwnAccount(refusal: RequestException, signIn: () => Promise<void>) {
  try {
    await signIn();
  } catch (error) {
    // Field errors mean that these credentials don't fit the account, so the form shows the first
    // refusal, about the address. Without them, as when the network fails, nothing is known about
    // the account, and the sign-in's own error is thrown.
    const isRefused = error instanceof RequestException && Object.keys(error.errors).length > 0;
    throw isRefused ? refusal : error;
  }
}

function Terms() {
  const t = useAccountText();
  return (
    <p className={styles.terms}>
      {t('confirmBySigningUp')} <SitePage path="terms-and-conditions">{t('termsAndConditions')}</SitePage> {t('and')}{' '}
      <SitePage path="privacy-policy">{t('privacyPolicy')}</SitePage>.
    </p>
  );
}

/**
 * Opens in a new tab, so that the half-filled form stays as it is.
 */
const SitePage = ({ path, children }: { path: string; children: string }) => (
  <a href={`${appSettings.get('website', 'text', '')}/${path}`} target="_blank" rel="noopener">
    {children}
  </a>
);
