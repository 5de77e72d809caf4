import type { ReactElement } from 'react';
import { expect, test } from 'vitest';
import { showConfirmDialog } from './confirm-dialog';
import { type Close, closeTopOverlay, currentOverlays } from './overlays';

const answer = (yes: boolean) => {
  const dialog = currentOverlays()
    .findLast(({ open }) => open)
    ?.draw() as ReactElement<{ close: Close<boolean> }>;
  dialog.props.close(yes);
};

test('a question is asked until it is answered with yes', async () => {
  const settings = new Set<string>();
  const memory = {
    id: 'budget-exceeded',
    read: (key: string) => settings.has(key),
    write: (key: string) => void settings.add(key),
  };
  const ask = () => showConfirmDialog({ title: 'Over budget', confirmLabel: 'OK', memory });

  const turnedAway = ask();
  closeTopOverlay();
  expect(await turnedAway).toBe(false);
  const no = ask();
  answer(false);
  expect(await no).toBe(false);
  expect(settings.size).toBe(0);

  const yes = ask();
  answer(true);
  expect(await yes).toBe(true);
  expect([...settings]).toEqual(['dialog:budget-exceeded']);
  expect(await ask()).toBe(false);
});
