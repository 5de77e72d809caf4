import { navigate } from '../../foundation/navigation/navigation';
import { RequestException } from '../../shared/errors';

const pages = { closed: 'zk/account-closed', suspended: 'zk/account-suspended' } as const;

/** Resolves to the answer. If the account is closed or suspended, opens the page that says so, and resolves to undefined. */
export async function redirectIfBarred<Result>(request: Promise<Result>): Promise<Result | undefined> {
  try {
    return await request;
  } catch (error) {
    const [status] = (error instanceof RequestException && error.errors.status) || [];
    if (status !== 'closed' && status !== 'suspended') throw error;
    await navigate(pages[status]);
    return undefined;
  }
}
