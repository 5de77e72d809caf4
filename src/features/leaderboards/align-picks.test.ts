/*
 * Checks the rows of two compared teams, each written as the two player ids, with "-" for an empty
 * place.
 */
import { expect, test } from 'vitest';
import { alignPickedPlayers } from './align-picks';

const driver = { pitchPositionId: 'driver', pitchPosition: { order: 0 } };
const team = { pitchPositionId: 'team', pitchPosition: { order: 1 } };
/**
 * The score is the index, so later letters have more points: "abc" is sorted as c, b, a.
 */
const picks = (kind: typeof driver, ids: string) => [...ids].map((playerId, score) => ({ ...kind, playerId, score }));
const rowsOf = (first: ReturnType<typeof picks>, second: ReturnType<typeof picks>) =>
  alignPickedPlayers(first, second).map((row) => row.map((pick) => pick?.playerId ?? '-').join(''));

test('a player of both teams has one row, and the others are paired by position', () => {
  expect(rowsOf(picks(driver, 'abc'), picks(driver, 'cab'))).toEqual(['cc', 'bb', 'aa']);
  const [one, other] = [
    [...picks(team, 'xy'), ...picks(driver, 'abc')],
    [...picks(driver, 'dbe'), ...picks(team, 'zx')],
  ];
  expect(rowsOf(one, other)).toEqual(['ce', 'bb', 'ad', 'yz', 'xx']);
  // The second team is sorted as d, c, b. Once b is matched, a gets d, and c is left alone.
  expect(rowsOf(picks(driver, 'ab'), picks(driver, 'bcd'))).toEqual(['bb', 'ad', '-c']);
  expect(rowsOf(picks(driver, 'ab'), [])).toEqual(['b-', 'a-']);
});
