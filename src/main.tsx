// The entry point: starts the app or, at "/#/kit" in development, shows the samples of the UI kit.
import { createRoot } from 'react-dom/client';
import { startApp } from './app/start';
import './ui/theme.css';

const root = document.getElementById('root') as HTMLElement;

async function showKit() {
  const { KitPage } = await import('./ui/kit/kit-page');
  createRoot(root).render(<KitPage />);
}

void (import.meta.env.DEV && location.hash.startsWith('#/kit') ? showKit() : startApp(root));
