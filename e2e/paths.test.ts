// A build whose pages have paths as their addresses, instead of a "#" and a path.
import { journey, waitForServiceWorker } from './journey';
import { buildAppWith } from './own-build';

buildAppWith({ VITE_SETTINGS: '{"urlStrategy":"path"}' });

journey('a reload opens the same page, with a network and without', async ({ page, browser }) => {
  const heading = page.getByRole('heading', { name: 'My Games' });
  await page.goto('/motorsport/2026/my-games/all/upcoming');
  await heading.waitFor();
  await page.reload();
  await heading.waitFor();
  await waitForServiceWorker(page);
  await browser.setOffline(true);
  await page.reload();
  await heading.waitFor();
});
