// Finds the parts of the team picker on the screen, and changes teams there or as another device would.
import type { Page } from 'playwright-core';
import type { Sandbox } from '../sandbox/client';
import { pickTeam, teamOf } from '../sandbox/picked-teams';

export const pickerView = (page: Page) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
  return {
    /** From 1 to 7. */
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

/** Replaces the player in a place by the last one that the list renders, who is cheap. */
export async function replace(page: Page, number: number) {
  const { place, button, dialog } = pickerView(page);
  const replacedName = /: \S+ (\S+),/.exec((await place(number).textContent()) ?? '')?.[1] ?? '';
  await place(number).click();
  await dialog.getByRole('button', { name: /^Remove / }).click();
  await place(number).click();
  const others = dialog.getByRole('button', { name: new RegExp(`^Add (?!.*${replacedName})`) });
  await others.nth(4).waitFor(); // the list is rendered in parts, the dearest players first
  await others.and(page.locator(':enabled')).last().click();
  await button(/^Save$|Over budget/).waitFor();
}

/** Saves a team from another device: these players in the first places, the first one as turbo driver. */
export function pickElsewhere({ world, season }: Sandbox, slot: number, players: readonly number[]) {
  const user = world.users.find(({ id }) => id === 1);
  const period = season.periods.find(({ id }) => id === 6);
  const firstTeam = user && period && teamOf(season, user.external_id, 1, period);
  if (!firstTeam) throw new Error('The sandbox has no team');
  const others = firstTeam.picks.map(({ player_id }) => player_id).filter((id) => !players.includes(id));
  const drivers = [...players, ...others];
  const picks = firstTeam.picks.map((pick, index) => (index < 5 ? { ...pick, player_id: drivers[index] ?? 0 } : pick));
  const draft = { user, slot, name: 'Third Time', players: picks, turbo: players[0] ?? 0, mega: null, wildcard: false };
  pickTeam(season, draft, period, new Date(world.now).toISOString());
}
