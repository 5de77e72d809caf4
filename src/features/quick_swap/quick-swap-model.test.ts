/*
 * Checks the pure functions of the quick swap on small models: which teams a swap touches, what
 * stands in its way, whom the lists offer and what the changed team looks like. Helpers build
 * players and teams from a few letters, and conflicts are turned into short strings, so a whole
 * result fits in one comparison. Unless a test says otherwise, players cost the same and share a
 * position, so each finding comes from the one value that the test changes.
 */
import { describe, expect, test } from 'vitest';
import type { Roster } from '../../data/reads';
import type { ShownPlayer } from '../players';
import {
  affectedTeams,
  canSwap,
  computeQuickSwapConflicts,
  hasPositionOfSwap,
  isCandidate,
  type QuickSwapModel,
  shownConflicts,
  swappableSlots,
  swappedRoster,
} from './quick-swap-model';

const player = (id: string, price = 1500, positionId = 'driver') =>
  ({ id, price, positionId, teamId: `team of ${id}` }) as ShownPlayer;
const [A, B, C] = [player('A'), player('B'), player('C')] as const;

const season = {
  isLocked: true,
  isFirstGameweek: false,
  substitutionCostEnabled: true,
  maxFreeSubstitutions: 2,
  substitutionsPerGameweekWithWildcard: 20,
};

/** The user's team in a slot, with these players: "AB". */
const team = (slot: number, ids: string, rest: Partial<Roster> = {}) =>
  ({
    type: 'team',
    slot,
    gamePeriodId: '6',
    remainingBudget: 100,
    teamValue: 9900,
    weeklySubstitutionsRemaining: 5,
    substitutionsCount: 0,
    pickedPlayers: [...ids].map((playerId, index) => ({
      playerId,
      index,
      slot: index + 1,
      pitchPositionId: 'driver',
      price: 900,
      gamePeriodId: '1',
    })),
    ...rest,
  }) as unknown as Roster;

const swap = (players: QuickSwapModel['players'], ...teams: Roster[]): QuickSwapModel => ({ season, teams, players });
/**
 * The array of slots is joined by the template: an error for teams 1 and 3 reads "error budget
 * 1,3".
 */
const conflicts = (model: QuickSwapModel) =>
  computeQuickSwapConflicts(model).map(({ level, type, slots }) => `${level} ${type} ${slots}`);
const slots = (model: QuickSwapModel) => affectedTeams(model).map(({ slot }) => slot);

describe('which teams can be changed', () => {
  test('a swap changes all teams with the player, unless they have his replacement already or can’t afford him', () => {
    const teams = [team(1, 'AC'), team(2, 'CD'), team(3, 'AB')];
    // The affected teams depend on the outgoing player alone, so they are known before a
    // replacement is chosen.
    expect(slots(swap([A, null], ...teams))).toEqual([1, 3]);
    expect(canSwap(swap([A, null], ...teams))).toBe(false);
    expect(swappableSlots(swap([A, B], ...teams))).toEqual([1]);
    // Team 1 has 100 + 1500 - 1601 = -1 left, one too few; at 1600 it has exactly 0, which is
    // enough. Team 3 couldn't pay either, but having the replacement already ends its check before
    // the budget.
    const expensiveSwap = swap([A, player('B', 1601)], ...teams);
    expect(conflicts(expensiveSwap)).toEqual(['error budget 1', 'error hasPlayer 3']);
    expect(canSwap(expensiveSwap)).toBe(false);
    expect(swappableSlots(swap([A, player('B', 1600)], ...teams))).toEqual([1]);
    expect(slots(swap([null, B], ...teams))).toEqual([]);
  });

  test('a swap of players with different positions changes no team', () => {
    // The replacement is cheaper, so the position is the one obstacle. It ends the check of a
    // team, and both teams share one conflict.
    const model = swap([A, player('X', 1000, 'constructor')], team(1, 'A'), team(2, 'A'));
    expect(conflicts(model)).toEqual(['error pitchPosition 1,2']);
    expect(canSwap(model)).toBe(false);
  });

  // Two substitutions are free: with one made the next costs nothing, with two made it does. The
  // -1 for the budget has to skip its check, as -1 + 1500 - 1500 would count as too expensive. The
  // wildcard has an id but no booster data, so the season's 20 applies.
  test.each<[string, Partial<Roster>, string[]]>([
    ['free ones are left', { substitutionsCount: 1 }, []],
    ['the free ones are used up', { substitutionsCount: 2 }, ['warning substitutionPenalty 1']],
    ['none is left', { weeklySubstitutionsRemaining: 0 }, ['error substitutionLimit 1']],
    ['how many are left wasn’t sent', { weeklySubstitutionsRemaining: -1, remainingBudget: -1 }, []],
    ['a wildcard makes more of them free', { substitutionsCount: 2, wildcardBoosterId: 'w' }, []],
    ['a lineup may always change', { type: 'lineup', weeklySubstitutionsRemaining: 0 }, []],
  ])('substitutions: %s', (_, rest, expected) => {
    expect(conflicts(swap([A, B], team(1, 'A', rest)))).toEqual(expected);
  });

  test('a booster goes to the replacement if its limit allows him, and each note lists its teams', () => {
    const boosted = (kind: 'turbo' | 'mega', threshold: number) =>
      ({ [`${kind}PlayerId`]: 'A', [`${kind}Booster`]: { threshold } }) as Partial<Roster>;
    // The outgoing player costs 2200, more than either replacement, so the budget never adds a
    // finding.
    const model = (price: number) =>
      swap(
        [player('A', 2200), player('B', price)],
        team(1, 'A', boosted('turbo', 2050)),
        team(2, 'A', boosted('mega', 0)),
        team(3, 'A', boosted('turbo', 2050)),
      );
    // With a threshold of 2050, a price of 2099 still passes and 2100 doesn't, so the limit isn't
    // a plain comparison of the two numbers. A threshold of 0 excludes neither price.
    expect(conflicts(model(2099))).toEqual(['warning turboBooster 1,3', 'warning megaBooster 2']);
    expect(conflicts(model(2100))).toEqual(['error turboBooster 1,3', 'warning megaBooster 2']);
    expect(swappableSlots(model(2100))).toEqual([2]);
    // This team gets a booster warning and a substitution error. The error excludes it, so its
    // warning is left out: the note reads "megaBooster 2", not "megaBooster 2,4".
    const withoutSubstitutions = team(4, 'A', { ...boosted('mega', 0), weeklySubstitutionsRemaining: 0 });
    const notes = shownConflicts({ ...model(2099), teams: [...model(2099).teams, withoutSubstitutions] });
    expect(notes.map(({ type, slots }) => `${type} ${slots}`)).toEqual([
      'turboBooster 1,3',
      'megaBooster 2',
      'substitutionLimit 4',
    ]);
  });
});

test('the lists offer players who can be swapped: no replacement costs more, or is in every team', () => {
  const teams = [team(1, 'AC'), team(2, 'CD')];
  const offeredIds = (list: Parameters<typeof isCandidate>[0], players: QuickSwapModel['players']) =>
    [A, B, C, player('D', 1400), player('E', 1600)]
      .filter((one) => isCandidate(list, { teams, players }, one))
      .map(({ id }) => id)
      .join('');
  // C is in both teams, A and D in one each. Own players need one team that has them; available
  // players need one that lacks them, which rules out C.
  expect(offeredIds('ownPlayers', [null, null])).toBe('ACD');
  // The outgoing player has to cost at least the 1500 of the chosen replacement: C does, D at 1400
  // doesn't, and A can't replace himself.
  expect(offeredIds('ownPlayers', [null, A])).toBe('C');
  expect(offeredIds('availablePlayers', [null, null])).toBe('ABDE');
  // Here the limit is turned round: B at 1500 and D at 1400 fit, E at 1600 is too expensive.
  expect(offeredIds('availablePlayers', [A, null])).toBe('BD');
  expect([B, player('X', 1000, 'constructor')].map((one) => hasPositionOfSwap([null, A], one))).toEqual([true, false]);
});

test('the replacement gets the place and boosters at his current price, and the budget the difference', () => {
  const boosts = { turboPlayerId: 'A', megaPlayerId: 'C' };
  // The budget becomes 100 + 2050 - 1800 = 350 and the team value 9900 + 1800 - 2050 = 9650. Both
  // use the current price of the outgoing player, not the 900 stored in his pick. C keeps his
  // booster, as only the id of the outgoing player is exchanged.
  const changedTeam = swappedRoster(team(1, 'CA', boosts), player('A', 2050), player('B', 1800));
  expect(changedTeam).toMatchObject({ remainingBudget: 350, teamValue: 9650, turboPlayerId: 'B', megaPlayerId: 'C' });
  // Index and slot stay from the old pick, while the game period changes from the pick's "1" to
  // the team's "6".
  expect(changedTeam.pickedPlayers[1]).toMatchObject({
    playerId: 'B',
    teamId: 'team of B',
    index: 1,
    slot: 2,
    price: 1800,
    gamePeriodId: '6',
  });
  expect(swappedRoster(team(1, 'CA', { ...boosts, remainingBudget: -1 }), A, B).remainingBudget).toBe(-1);
});
