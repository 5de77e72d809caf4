// Who is signed in, for every screen.
import { create } from 'zustand';
import type { SessionInfo } from '../../shared/session-info';

const useKnownSession = create<{ session: SessionInfo | undefined }>(() => ({ session: undefined }));

/** Undefined until it is known. All tabs of the browser have the same session. */
export const useSession = () => useKnownSession((state) => state.session);

export const currentSession = () => useKnownSession.getState().session;
export const onSessionChange = (
  listener: (session: SessionInfo | undefined, earlier: SessionInfo | undefined) => void,
) => useKnownSession.subscribe(({ session }, earlier) => listener(session, earlier.session));

export const knownSession = () =>
  new Promise<SessionInfo>((resolve) => {
    const known = currentSession();
    if (known) return resolve(known);
    const stop = onSessionChange((session) => {
      if (!session) return;
      stop();
      resolve(session);
    });
  });

export const setSession = (session: SessionInfo) => useKnownSession.setState({ session });
