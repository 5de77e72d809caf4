/*
 * Answers the dialog without drawing it: `answer` calls the `close` prop of the element that the
 * newest open overlay renders.
 */
import type { ReactElement } from 'react';
import { expect, test } from 'vitest';
import { showConfirmDialog } from './confirm-dialog';
import { type Close, currentOverlays, goBackInTopOverlay } from './overlays';

const answer = (yes: boolean) => {
  const dialog = currentOverlays()
    .findLast(({ open }) => open)
    ?.render() as ReactElement<{ close: Close<boolean> }>;
  dialog.props.close(yes);
};

test('a question is asked until it is answered with yes', async () => {
  let isSet = false;
  const memory = {
    isSet: async () => isSet,
    set: () => {
      isSet = true;
    },
  };
  const ask = async (reply: () => void) => {
    const answered = showConfirmDialog({ title: 'Over budget', confirmLabel: 'OK', memory });
    await new Promise(setImmediate); // until the memory has been read
    reply();
    return [await answered, isSet];
  };
  // Going back resolves to false and stores nothing, so the next call asks again.
  expect(await ask(goBackInTopOverlay)).toEqual([false, false]);
  expect(await ask(() => answer(false))).toEqual([false, false]);
  expect(await ask(() => answer(true))).toEqual([true, true]);
  // The stored yes keeps the dialog from opening, so this resolves to false without any reply.
  expect(await ask(() => {})).toEqual([false, true]);
});
