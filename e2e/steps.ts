// Steps that many journeys have in common.
import type { Page } from 'playwright-core';
import { PASSWORD } from '../sandbox/seed/accounts';

/**
 * A string has to match the whole name, including case: "Log" doesn't find "Log In". For a RegExp,
 * `exact` has no effect.
 */
export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
export const press = (page: Page, name: string) => button(page, name).click();

/** Fills in a form, by its labels. */
export async function fill(page: Page, values: Record<string, string>) {
  for (const [name, value] of Object.entries(values)) await page.getByLabel(name, { exact: true }).fill(value);
}

export const signInForm = (page: Page) => page.getByRole('heading', { name: 'Login with your Tessary' });

/**
 * Returns right after the tap, so callers wait for what should follow, such as the first rows.
 * signOut, in contrast, ends when the sign-in form shows.
 */
export async function signIn(page: Page, email = 'driver@example.com', password = PASSWORD) {
  await fill(page, { Email: email, Password: password });
  await press(page, 'Log In');
}

export async function signOut(page: Page) {
  await press(page, 'Menu');
  await press(page, 'Logout');
  await signInForm(page).waitFor();
}
