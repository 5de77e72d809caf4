// Finds games, and sections of them, on the screen.
import type { Locator, Page } from 'playwright-core';

export const games = (within: Page | Locator) => within.getByRole('article');
export const section = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
export const namesOf = (within: Page | Locator) => games(within).getByRole('link').allInnerTexts();
