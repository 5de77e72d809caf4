// Runs in a journey's browser: stores a session as the app does, but without the slow start of the data worker.
import { type SessionState, SessionStore } from '../src/data/session';
import { openSecrets } from '../src/platform/secrets';

type Tokens = Pick<SessionState, 'id' | 'headerToken' | 'externalHeaderToken'>;

export async function storeSession({ expireAt, ...tokens }: Tokens & { expireAt: string }) {
  const store = await SessionStore.open(await openSecrets());
  await store.replace({ ...store.state, isTransient: false, ...tokens, expireAt: new Date(expireAt) });
}
