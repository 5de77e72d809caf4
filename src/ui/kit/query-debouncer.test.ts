import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createQueryDebouncer } from './query-debouncer';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

test('a search applies the text of its field when the typing pauses', () => {
  const queries: string[] = [];
  const search = createQueryDebouncer({ delay: 500, minLength: 3 }, (query) => queries.push(query));
  const typeAndPause = (text: string) => {
    search.type(text);
    vi.advanceTimersByTime(500);
  };
  typeAndPause('ab');
  expect(queries).toEqual([]);

  search.type('abc');
  vi.advanceTimersByTime(499);
  typeAndPause('abcd');
  expect(queries).toEqual(['abcd']);

  // A text that is too short keeps the last search. An empty or submitted text is applied at once, and no timer follows.
  search.type('abcde');
  typeAndPause('ab');
  search.type('abcdef');
  search.type('');
  search.submit('a');
  vi.advanceTimersByTime(500);
  expect(queries).toEqual(['abcd', '', 'a']);
});
