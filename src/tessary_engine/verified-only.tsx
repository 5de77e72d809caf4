// Shows a page once the cached account is verified. For other accounts, the route's rule leads elsewhere.
import type { ReactNode } from 'react';
import { useModel } from '../foundation/store/use-store';

export function VerifiedOnly({ fallback, children }: { fallback: ReactNode; children: ReactNode }) {
  const account = useModel('account', null, 'localDataOnly').model;
  return account?.status.current === 'verified' ? children : fallback;
}
