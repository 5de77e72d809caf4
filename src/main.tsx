// The entry: shows the app in the page.
import { StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import './ui/theme.css';

const root = createRoot(document.getElementById('root') as HTMLElement);

if (import.meta.env.DEV && location.hash.startsWith('#/kit')) {
  const { KitPage } = await import('./ui/kit/kit-page');
  root.render(
    <StrictMode>
      <KitPage />
    </StrictMode>,
  );
}
