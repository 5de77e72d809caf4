/*
 * Checks both outcomes of `openLink`: a full web address reaches `window.open` without a message,
 * while a bare path ends in a reported error and a failure message.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { openLink } from './open-link';
import { currentSnack } from './snacks';

afterEach(() => vi.unstubAllGlobals());

test('a link that cannot be opened shows a message, and is reported', () => {
  const [open, report] = [vi.fn(), vi.fn()];
  vi.stubGlobal('window', { open });
  vi.stubGlobal('reportError', report);
  vi.stubGlobal('document', { documentElement: { lang: 'en' } });
  openLink('https://example.com/rules', { inAppBrowser: true });
  expect([open.mock.calls.length, currentSnack()]).toEqual([1, undefined]);

  openLink('/rules', { inAppBrowser: true }); // as when the site's address is missing
  expect(currentSnack()).toMatchObject({ text: 'This page could not be opened.', tone: 'failure' });
  // The count is still 1, from the first link: the second failed before it reached `window.open`.
  expect([open.mock.calls.length, String(report.mock.lastCall)]).toEqual([1, 'Error: Could not launch /rules?iab']);
});
