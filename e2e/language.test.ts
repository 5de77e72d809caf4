// Changing the app's language.
import { journey } from './journey';

journey('a chosen language applies at once, also in other tabs and after a reload', async ({ browser, page }) => {
  // Opened before the language changes and never reloaded, so Spanish text in it can only come
  // from the change reaching a page that is already open.
  const other = await browser.newPage();
  await other.goto('/');
  await page.goto('/');
  await page.getByRole('button', { name: 'Menu' }).click();
  await page.getByRole('button', { name: 'English' }).click();
  await page.getByRole('menuitemradio', { name: 'Español' }).click();
  await page.getByRole('navigation', { name: 'Menú' }).getByRole('link', { name: 'Mis Juegos' }).first().waitFor();
  await other.getByRole('link', { name: 'Mis Juegos' }).waitFor();
  // Drops the state that the page holds in memory, so the Spanish link below shows that the choice
  // was stored.
  await page.reload();
  await page.getByRole('link', { name: 'Mis Juegos' }).click();
  await page.getByRole('heading', { name: 'Mis Juegos', level: 1 }).waitFor();

  await page.getByRole('button', { name: 'Con código' }).click(); // untranslated, so marked as English
  await page.locator('[lang="en"]').filter({ hasText: 'Join With A Code' }).waitFor();
});
