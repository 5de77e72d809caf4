// How far the signed-in account is with the proof of who its owner is.
import { appSettings } from '../foundation/app-settings';
import { useModel } from '../foundation/use-store';

/** Undefined until it is known. */
export const useAccountUser = () => useModel('accountUser', null).model;

/** True while nothing of the account may be used before it is verified. */
export function useOwesVerification(): boolean {
  const user = useAccountUser();
  const isRequired = appSettings.get('tessary.verificationRequired', 'flag', false) || user?.needsMandatoryVerification;
  return Boolean(user && isRequired && user.status !== 'verified');
}
