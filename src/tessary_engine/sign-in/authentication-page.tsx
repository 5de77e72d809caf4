// The page of everybody who isn't signed in: one of its forms, by the route that led here.
import { type ComponentType, useState } from 'react';
import type { Credentials } from '../../data/calls/account-calls';
import { navigate, usePlace } from '../../foundation/navigation';
import type { RouteName } from '../../foundation/routes';
import { ConfirmEmail } from './confirm-email';
import { ForgotPassword } from './forgot-password';
import { LogIn } from './log-in';
import { ResetPassword } from './reset-password';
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
  const [firstName] = useState(name);
  return <Mode key={name} name={name} isFocused={name !== firstName} />;
}

function Mode({ name, isFocused }: { name: RouteName; isFocused: boolean }) {
  const [credentials, setCredentials] = useState<Credentials>();
  const Form = modes[name] ?? LogIn;
  const returnToLogin = () => {
    setCredentials(undefined);
    void navigate('login');
  };
  if (credentials) return <ConfirmEmail credentials={credentials} onReturn={returnToLogin} />;
  return <Form isFocused={isFocused} draft="sign-in" onUnconfirmed={setCredentials} />;
}
