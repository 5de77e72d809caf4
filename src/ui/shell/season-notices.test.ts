/*
 * Checks the labels of a season and its successor against a fixed current year.
 */
import { expect, test } from 'vitest';
import { seasonLabels } from './season-notices';

test('a season of this year has one year in its name, an earlier one two', () => {
  expect(seasonLabels('2024', 2024)).toEqual(['2024', '2025']);
  expect(seasonLabels('2023', 2024)).toEqual(['2023/2024', '2024/2025']);
});
