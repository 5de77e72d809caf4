// Who is signed in, for every screen.
import { create } from 'zustand';
import type { SessionInfo } from '../shared/session-info';

const useKnownSession = create<{ session: SessionInfo | undefined }>(() => ({ session: undefined }));

/** Undefined for the moment in which nothing is known yet; then whoever is signed in, in any tab of the browser. */
export const useSession = () => useKnownSession((state) => state.session);

export const currentSession = () => useKnownSession.getState().session;
export const onSessionChange = (listener: (session: SessionInfo | undefined) => void) =>
  useKnownSession.subscribe(({ session }) => listener(session));

export const setSession = (session: SessionInfo) => useKnownSession.setState({ session });
