/*
 * Checks which body `rosterBody` builds from a draft and the saved team: the name alone after a
 * mere rename, the whole team once a pick or a booster differs too.
 */
import { expect, test } from 'vitest';
import { type RosterDraft, rosterBody } from './roster-save';

const pick = { playerId: '7', teamId: '1', pitchPositionId: '1', gamePeriodId: '3', slot: 2, price: 1850 };
/**
 * Amounts are in hundredths, and the budget is the team's value plus what remains: 1850 + 8150 =
 * 10,000.
 */
const saved: RosterDraft = {
  id: 'zud:2026:9',
  name: 'Old',
  type: 'team',
  slot: 1,
  gamePeriodId: '3',
  userId: '12',
  userExternalId: '34',
  turboPlayerId: '7',
  megaPlayerId: '7',
  megaBoosterId: '2',
  wildcardBoosterId: null,
  teamValue: 1850,
  budget: 10_000,
  remainingBudget: 8150,
  pickedPlayers: [pick],
};

test('when only the name has changed, nothing else is sent', () => {
  expect(rosterBody({ ...saved, name: 'New' }, saved)).toEqual({ name: 'New' });
});

// The swap keeps the price of 1850, so only the player's id tells the two teams apart.
test.each<[string, Partial<RosterDraft>, object]>([
  ['a swap of equal price', { pickedPlayers: [{ ...pick, playerId: '8' }] }, { cancel_mega_player_booster: false }],
  ['a booster taken back', { megaBoosterId: null, megaPlayerId: null }, { cancel_mega_player_booster: true }],
])('with a new name and %s, the whole team is sent', (_, change, expected) => {
  expect(rosterBody({ ...saved, name: 'New', ...change }, saved)).toMatchObject({
    parent_id: 'zud:2026:9',
    user_id: '12-34',
    picked_players: [{ player_id: change.pickedPlayers ? '8' : '7', position_id: '1', slot: '2' }],
    ...expected,
  });
});
