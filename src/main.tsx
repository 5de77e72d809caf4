// The entry: starts the data worker, then shows the app in the page.
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { App } from './app/app';
import { prepareLanguage } from './l10n';
import { languageSettings } from './page/app-settings';
import { startNavigation } from './page/navigation';
import { startWorker } from './page/worker-link';
import './ui/theme.css';

startWorker();
const root = createRoot(document.getElementById('root') as HTMLElement);
if (import.meta.env.DEV && location.hash.startsWith('#/kit')) {
  const { KitPage } = await import('./ui/kit/kit-page');
  root.render(<KitPage />);
} else {
  startNavigation();
  await prepareLanguage(languageSettings);
  root.render(
    <StrictMode>
      <App />
    </StrictMode>,
  );
}
