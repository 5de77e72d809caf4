/*
 * Each case hands one error to `showNotSaved` and reads the first message of the queue that all
 * cases share.
 */
import { expect, test, vi } from 'vitest';
import type { KitText } from '../../l10n';
import { AdapterError } from '../../shared/errors';
import { showNotSaved } from './show-not-saved';
import { currentSnack } from './snacks';

test.each([
  ['an ended session, which the sign-in page explains', new AdapterError(401, 'Unauthorized'), undefined],
  ['a refusal with a reason', new AdapterError(422, 'Refused', { name: ['Too long'] }), 'Team name: Too long'],
  ['a lost answer', new AdapterError(-2, 'No answer'), 'Team name: notSaved'],
])('what a user reads after %s', (_, error, text) => {
  vi.useFakeTimers();
  showNotSaved(error, ((key: string) => key) as KitText, 'Team name');
  expect(currentSnack()?.text).toBe(text);
  // Runs out the message's four seconds: left in the queue, it would still be first in the next
  // case.
  vi.runAllTimers();
  vi.useRealTimers();
});
