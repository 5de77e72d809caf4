// The page of everybody who isn't signed in: one of its forms, by the route that led here.
import { type ComponentType, useState } from 'react';
import type { Credentials } from '../../data/calls/first-account-calls';
import { navigate, usePlace } from '../../foundation/navigation';
import type { RouteName } from '../../foundation/routes';
import { ConfirmEmail } from './confirm-email';
import { ForgotPassword } from './forgot-password';
import { ResetPassword } from './reset-password';
import { SignIn } from './sign-in';
import { SignUp } from './sign-up';

export interface ModeProps {
  /** Who came from another form goes on typing. */
  isFocused: boolean;
  /** The name under which the forms keep what was typed. */
  draft: string;
  /** The service wants the e-mail address confirmed before anybody signs in. */
  onUnconfirmed: (credentials: Credentials) => void;
}

const modes: { [Name in RouteName]?: ComponentType<ModeProps> } = {
  signup: SignUp,
  'forgot-password': ForgotPassword,
  'reset-password': ResetPassword,
};

export function AuthenticationPage() {
  const name = usePlace((place) => place?.name) ?? 'login';
  const [initialRoute] = useState(name);
  const [credentials, setCredentials] = useState<Credentials>();
  /** Stands at the log-in page, which is what a phone opens again once it has thrown the page away for the mail. */
  const askToConfirm = (given: Credentials) => {
    setCredentials(given);
    void navigate('login', {}, { replace: true });
  };
  if (credentials && name === 'login')
    return <ConfirmEmail credentials={credentials} onReturn={() => setCredentials(undefined)} />;
  const Form = modes[name] ?? SignIn;
  return <Form key={name} isFocused={name !== initialRoute} draft="sign-in" onUnconfirmed={askToConfirm} />;
}
