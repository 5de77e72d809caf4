// How far the signed-in account is with the proof of who its owner is.
import { useEffect, useState } from 'react';
import { appSettings } from '../foundation/app-settings';
import { usePlace } from '../foundation/navigation';
import { operate, useModel } from '../foundation/use-store';

/** True while nothing of the account may be used before it is verified. */
export function useOwesVerification(): boolean {
  const account = useModel('account', null).model;
  const user = useModel('accountUser', null).model; // what the sign-in said serves until the account is there
  const known = account ?? user;
  const isRequired =
    appSettings.get('tessary.verificationRequired', 'flag', false) || known?.needsMandatoryVerification;
  return Boolean(known && isRequired && (account?.status.current ?? user?.status) !== 'verified');
}

/** How far the account is, asked anew for each visit to a page that depends on it; undefined until that is answered. */
export function useFreshStatus(): string | undefined {
  const isAsked = usePlace((place) => place?.name === 'zk/withdraw');
  const [status, setStatus] = useState<string>();
  useEffect(() => {
    if (!isAsked) return;
    let isCurrent = true;
    operate('accountStatus', null).then(
      (answer) => isCurrent && setStatus(answer),
      () => undefined,
    );
    return () => {
      isCurrent = false;
      setStatus(undefined);
    };
  }, [isAsked]);
  return status;
}
