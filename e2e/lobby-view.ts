// Where a journey finds the games on the screen.
import type { Locator, Page } from 'playwright-core';

export const games = (place: Page | Locator) => place.getByRole('article');
export const section = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
export const namesOf = (place: Page | Locator) => games(place).getByRole('link').allInnerTexts();
