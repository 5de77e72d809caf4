// How far the signed-in account is with the proof of who its owner is.
import { useEffect, useState } from 'react';
import { appSettings } from '../foundation/app-settings';
import { currentPlace, navigate, usePlace } from '../foundation/navigation';
import { pageExtra, setExtra } from '../foundation/page-extra';
import type { Place } from '../foundation/place';
import { operate, useModel } from '../foundation/use-store';

/** True while nothing of the account may be used before it is verified. */
export function useNeedsVerification(): boolean {
  const account = useModel('account', null).model;
  const user = useModel('accountUser', null).model; // what the sign-in said serves until the account is there
  const known = account ?? user;
  const isRequired =
    appSettings.get('tessary.verificationRequired', 'flag', false) || known?.needsMandatoryVerification;
  return Boolean(known && isRequired && (account?.status.current ?? user?.status) !== 'verified');
}

/** What the user came for, on the page where getting verified begins and ends: it waits until the account is verified. */
export const waitingPlace = pageExtra<Place | undefined>('waitingPlace', undefined);

/** For what only verified accounts may do. */
export const getVerifiedFirst = () => navigate('zk/get-verified', { extra: waitingPlace.with(currentPlace()) });

/** How far the account is, asked anew for each visit to a page that depends on it; undefined until that is answered. */
export function useFreshStatus(): string | undefined {
  const isNeeded = usePlace((place) => place?.name === 'zk/withdraw');
  const [status, setStatus] = useState<string>();
  useEffect(() => {
    if (!isNeeded) return;
    let isCurrent = true;
    operate('accountStatus', null).then(
      (answer) => {
        if (!isCurrent) return;
        if (answer !== 'verified') setExtra(waitingPlace, currentPlace()); // the rules now lead on from here
        setStatus(answer);
      },
      () => undefined,
    );
    return () => {
      isCurrent = false;
      setStatus(undefined);
    };
  }, [isNeeded]);
  return status;
}
