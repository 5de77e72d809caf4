// The entry: starts the data worker, then shows the app in the page.
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { App } from './app/app';
import { startWorker } from './page/worker-link';
import './ui/theme.css';

startWorker();
const root = createRoot(document.getElementById('root') as HTMLElement);
const isKitPage = import.meta.env.DEV && location.hash.startsWith('#/kit');
const Page = isKitPage ? (await import('./ui/kit/kit-page')).KitPage : App;
root.render(
  <StrictMode>
    <Page />
  </StrictMode>,
);
