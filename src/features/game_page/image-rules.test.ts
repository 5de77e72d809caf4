import { expect, test } from 'vitest';
import { uploadRule } from './image-rules';

test.each([
  [2, 3, 'full at 3'],
  [3, 3, 'allowed'],
  [4, 20, 'locked until 5'],
  [4, null, 'locked until 5'],
  [5, 20, 'allowed'],
])('with %i entries out of %s, uploads are %s', (rostersCount, rostersLimit, expected) => {
  const rule = uploadRule({ rostersCount, rostersLimit }, { lineupsRequiredForCustomImages: 5 });
  const locked = rule.needsFullGame ? `full at ${rule.threshold}` : `locked until ${rule.threshold}`;
  expect(rule.isAllowed ? 'allowed' : locked).toBe(expected);
});
