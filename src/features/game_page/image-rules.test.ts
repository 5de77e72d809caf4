/*
 * Checks from how many entries on a game may have an uploaded picture, if the season requires 5: a
 * limit of 3 lowers the threshold to 3, while 20 or no limit keeps it at 5.
 */
import { expect, test } from 'vitest';
import { uploadRule } from './image-rules';

test.each([
  [2, 3, 'allowed only with all 3'],
  [3, 3, 'allowed'],
  [4, 20, 'allowed only from 5 on'],
  [4, null, 'allowed only from 5 on'],
  [5, 20, 'allowed'],
])('with %i entries out of %s, uploads are %s', (rostersCount, rostersLimit, expected) => {
  const rule = uploadRule({ rostersCount, rostersLimit }, { lineupsRequiredForCustomImages: 5 });
  const condition = rule.needsFullGame ? `with all ${rule.threshold}` : `from ${rule.threshold} on`;
  expect(rule.isAllowed ? 'allowed' : `allowed only ${condition}`).toBe(expected);
});
