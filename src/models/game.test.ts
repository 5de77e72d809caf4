/*
 * Checks both directions of a save: which fields toPayload sends for a kind of game, and how
 * snapshotFromResponse merges the reply into the game that was sent.
 */
import { expect, test } from 'vitest';
import { snapshotFromResponse, toPayload } from './game';
import type { ReadContext, RowWrite } from './reader';

const imageFields = [
  'avatar_league_image_set_id',
  'remove_user_uploaded_avatar_image',
  'user_uploaded_avatar_image_url',
  'background_league_image_set_id',
  'remove_user_uploaded_background_image',
  'user_uploaded_background_image_url',
];
const league = {
  id: '7',
  type: 'league',
  status: 'upcoming',
  name: 'Night Riders',
  isPublic: false,
  entrantsCount: 4,
  startGamePeriodId: '3',
  endGamePeriodId: '9',
  gamePeriodIds: ['3', '5', '9'],
  avatarId: '2',
};
const alwaysSent = ['name', 'max_entries', 'is_public', ...imageFields];
const withRules = [...alwaysSent, 'multi_entry_limit', 'is_multi_entry', 'is_one_on_one', 'is_contest'];

// Each case changes the upcoming league above in one property, so the difference in fields comes
// from that property alone.
test.each([
  ['a started game, whose rules can no longer change', { ...league, status: 'started' }, alwaysSent],
  ['a league from one period to another', league, [...withRules, 'start_game_period_id', 'end_game_period_id']],
  ['a league of chosen periods', { ...league, hasCustomLength: true }, [...withRules, 'game_period_ids']],
  ['a contest', { ...league, type: 'contest' }, [...withRules, 'game_period_id']],
])('a save of %s sends the fields that belong to it', (_, game, keys) => {
  // Object.keys follows the order of insertion, so this checks the order of the fields as well as
  // their presence.
  expect(Object.keys(toPayload(game))).toEqual(keys);
});

test('the reply to a save changes only the fields that it has, also to 0 or null', () => {
  const context = { competitionUuid: 'zud', seasonUuid: '2026', now: new Date(0) } as ReadContext;
  // The 0 must replace 4 entrants and the null must clear avatar 2. The numeric id has to come out
  // as text.
  const reply = { id: 7, name: 'Day Riders', entrants_count: 0, avatar_league_image_set: null };
  // No image or game period is nested in this reply, so the game is the first write.
  const [saved] = snapshotFromResponse(league, reply, context) as RowWrite[];
  expect(saved?.row).toEqual({
    ...league,
    name: 'Day Riders',
    entrantsCount: 0,
    avatarId: null,
    syncedAt: new Date(0),
  });
});
