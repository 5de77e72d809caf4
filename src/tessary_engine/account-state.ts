// Whether the signed-in account is verified, and what the app does until it is.
import { useEffect, useState } from 'react';
import { appSettings } from '../foundation/app-settings';
import { currentLocation, navigate, useRouteLocation } from '../foundation/navigation/navigation';
import { pageExtra, setExtra } from '../foundation/navigation/page-extra';
import type { RouteLocation } from '../foundation/navigation/route-location';
import { operate, useModel } from '../foundation/store/use-store';

/** True while the user has to verify the account before anything else. */
export function useNeedsVerification(): boolean {
  const account = useModel('account', null).model;
  const user = useModel('accountUser', null).model; // from the last sign-in, until the account is loaded
  const accountOrUser = account ?? user;
  const isRequired =
    appSettings.get('tessary.verificationRequired', 'flag', false) || accountOrUser?.needsMandatoryVerification;
  return Boolean(accountOrUser && isRequired && (account?.status.current ?? user?.status) !== 'verified');
}

/** Kept with the page "Get verified": where its button leads once the account is verified. */
export const pageBeforeVerification = pageExtra<RouteLocation | undefined>('waitingPlace', undefined);

/** Opens "Get verified", from where the user comes back to the current page. */
export const getVerifiedFirst = () =>
  navigate('zk/get-verified', { extra: pageBeforeVerification.with(currentLocation()) });

/** The account's status, refetched for each visit to the withdrawal page. Undefined on other pages, and until the answer arrives. */
export function useAccountStatus(): string | undefined {
  const isWithdrawPage = useRouteLocation((location) => location?.name === 'zk/withdraw');
  const [status, setStatus] = useState<string>();
  useEffect(() => {
    if (!isWithdrawPage) return;
    let isCurrent = true;
    operate('accountStatus', null).then(
      (answer) => {
        if (!isCurrent) return;
        if (answer !== 'verified') setExtra(pageBeforeVerification, currentLocation()); // the route's rule now redirects to "Get verified"
        setStatus(answer);
      },
      () => undefined,
    );
    return () => {
      isCurrent = false;
      setStatus(undefined);
    };
  }, [isWithdrawPage]);
  return status;
}
