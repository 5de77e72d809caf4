// Where a journey finds the parts of the team picker on the screen.
import type { Page } from 'playwright-core';

export const pickerView = (page: Page) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  return {
    /** "1" to "7". */
    place: (number: number) => button(new RegExp(`^${number}, `)),
    empty: page.getByRole('button', { name: /: empty$/ }),
    budget: page.locator('dd[aria-live]'),
    autofill: button('Autofill'),
    clearAll: button('Clear All'),
    undo: button('Undo'),
    redo: button('Redo'),
    save: button('Save'),
    button,
    dialog: page.getByRole('dialog'),
    open: (team: string) => page.goto(`/#/motorsport/2026/teams/team/${team}`),
  };
};
