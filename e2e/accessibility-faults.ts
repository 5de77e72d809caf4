// Checks the accessibility of the current page. Returns a line for each serious fault.
import { readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import type { AxeResults } from 'axe-core';
import type { Page } from 'playwright-core';
import { expect } from 'vitest';

export async function accessibilityFaults(page: Page) {
  // The content policy would refuse a script tag.
  await page.evaluate(await readFile(createRequire(import.meta.url).resolve('axe-core'), 'utf8'));
  const { violations, passes } = await page.evaluate<AxeResults>('axe.run()');
  expect(passes.length, 'the rules that the page fulfils').toBeGreaterThan(20);
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.map(({ target, failureSummary }) => `${id}: ${target} ${failureSummary}`));
}
