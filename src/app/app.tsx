// The app's root: what every page stands in.
import { LobbyPage } from '../features/lobby';

export const App = () => <LobbyPage />;
