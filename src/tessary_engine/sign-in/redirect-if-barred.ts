// A closed or suspended account has a page of its own in place of the form.
import { navigate } from '../../foundation/navigation';
import { RequestException } from '../../shared/errors';

const pages = { closed: 'zk/account-closed', suspended: 'zk/account-suspended' } as const;

/** Does what a form asks for; leaves for that page when the service names such an account. */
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
