// What a build with a DSN reports about its users' visits.
import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { journey } from './journey';
import { buildAppWith } from './own-build';

buildAppWith({
  VITE_SENTRY_DSN: 'https://key@reports.test/1',
  // Each visit is reported, not only one in ten. With paths, the tokens of mails' links are in the names that the library gives to visits.
  VITE_SETTINGS: '{"sentry":{"tracesSampleRate":1},"urlStrategy":"path"}',
});

const PICTURE = '/sandbox/papers/passport';

/** Returns a function that gives the text of all reports so far. */
async function collectReports(page: Page) {
  const reports: string[] = [];
  // Requests sent before this call would not be caught, so it has to come before the first goto.
  // The empty answer keeps the reports off the network.
  await page.route('https://reports.test/**', (route) => {
    reports.push(route.request().postData() ?? '');
    return route.fulfill({ json: {} });
  });
  // A function instead of a text, so that expect.poll can call it again and see the reports that
  // came in meanwhile.
  return () => reports.join('\n');
}

journey('reports hold no address of a sent selfie, and forbid inferring an IP address', async ({ page, sandbox }) => {
  const { accounts, documentFiles } = sandbox.world.accountService;
  documentFiles.set(PICTURE, new File([await readFile('docs/picker.png')], 'selfie.png', { type: 'image/png' }));
  const time = new Date().toISOString();
  accounts[0]?.documents.push({
    id: 1,
    verification_document_url: sandbox.url + PICTURE,
    kind: 'selfie',
    side: 'front',
    doc_type: 'selfie',
    country_iso: 'GB',
    created_at: time,
    updated_at: time,
    expiry_date: null,
  });
  const reportText = await collectReports(page);

  await page.goto('/tessary/get-verified/document/selfie');
  await page.getByRole('img', { name: 'Selfie' }).locator('[data-state="ready"]').waitFor();
  await expect.poll(reportText).toContain('"op":"pageload"');
  await page.getByText('Return to').click();
  await expect.poll(reportText).toContain('"op":"navigation"');
  // The polls above make sure that there are reports: on an empty text this check would pass
  // without proving a thing. Matching whole pairs makes a failure print the key that holds the
  // address.
  expect(reportText().match(/"[^"]*":"[^"]*papers[^"]*"/g)).toBeNull();
  // The set merges repeats, so this fails if a report has another value, and also if none has the
  // setting.
  expect(new Set(reportText().match(/"infer_ip":"\w+"/g))).toEqual(new Set(['"infer_ip":"never"']));
});

journey("reports hold no token of a mail's link, also those of how fast the page reacts", async ({ page }) => {
  const reportText = await collectReports(page);
  await page.goto('/reset-password/mailed-token');
  await expect.poll(reportText).toContain('"op":"pageload"');
  await page.getByLabel('Re-enter New Password').click();
  const hidePage = () => {
    // An own property of the document hides the getter that it inherits.
    Object.defineProperty(document, 'visibilityState', { value: 'hidden', configurable: true });
    dispatchEvent(new Event('visibilitychange'));
  };
  // Hides the page again at each poll, because the click may not have been measured yet when it is
  // hidden for the first time.
  const reportTextOfHiddenPage = () => page.evaluate(hidePage).then(reportText);
  await expect.poll(reportTextOfHiddenPage).toContain('browser.web_vital.inp');
  expect(reportText().match(/"[^"]*":"[^"]*mailed-token[^"]*"/g)).toBeNull();
});
