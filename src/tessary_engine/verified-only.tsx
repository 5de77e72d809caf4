// Holds a page back until the account is known to be verified: who isn't is led elsewhere.
import type { ReactNode } from 'react';
import { useModel } from '../foundation/use-store';

export function VerifiedOnly({ fallback, children }: { fallback: ReactNode; children: ReactNode }) {
  const account = useModel('account', null, 'localDataOnly').model;
  return account?.status.current === 'verified' ? children : fallback;
}
