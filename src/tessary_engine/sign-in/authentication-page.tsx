// The page for signed-out users, with the form that its route stands for.
import { type ComponentType, useState } from 'react';
import type { Credentials } from '../../data/calls/first-account-calls';
import { navigate, useRouteLocation } from '../../foundation/navigation/navigation';
import type { RouteName } from '../../foundation/navigation/routes';
import { ForgotPassword } from './forgot-password';
import { ResetPassword } from './reset-password';
import { SignIn } from './sign-in';
import { SignUp } from './sign-up';
import { VerificationMailSent } from './verification-mail-sent';

export interface SignInFormProps {
  /** After another of these forms, the first field gets the focus. */
  isFocused: boolean;
  /** The name under which the forms keep what was typed. */
  draft: string;
  /** Called if the e-mail address must be confirmed before the user can sign in. */
  onUnconfirmed: (credentials: Credentials) => void;
}

const formsByRoute: { [Name in RouteName]?: ComponentType<SignInFormProps> } = {
  signup: SignUp,
  'forgot-password': ForgotPassword,
  'reset-password': ResetPassword,
};

export function AuthenticationPage() {
  const name = useRouteLocation((location) => location?.name) ?? 'login';
  const [initialRoute] = useState(name);
  const [credentials, setCredentials] = useState<Credentials>();
  /** Uses the address of the sign-in form: if the phone discards the page while the user reads the mail, it opens that form again. */
  const askToConfirm = (newCredentials: Credentials) => {
    setCredentials(newCredentials);
    void navigate('login', {}, { replace: true });
  };
  if (credentials && name === 'login')
    return <VerificationMailSent credentials={credentials} onReturn={() => setCredentials(undefined)} />;
  const Form = formsByRoute[name] ?? SignIn;
  return <Form key={name} isFocused={name !== initialRoute} draft="sign-in" onUnconfirmed={askToConfirm} />;
}
