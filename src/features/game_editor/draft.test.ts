/*
 * Checks drafts of a game from the user's changes to the request body that a save sends. A draft
 * starts as a blank one or from an existing game, `reduce` applies changes to it, `planOf` derives
 * the game from it and from the context, and `toPayload` turns the result into the body. The
 * context stands for the moment of the save: its periods, slates and game may differ from those
 * that the draft was made with, which is how the tests let a race start or friends enter in
 * between. The fixtures are shared by the tests, which derive new objects from them rather than
 * change them.
 */
import { expect, test } from 'vitest';
import { toPayload } from '../../models/game';
import {
  type Change,
  draftOf,
  type EditedGame,
  type GameDraft,
  isSameGame,
  newDraft,
  type Period,
  rebaseDraft,
  reduce,
} from './draft';
import { lateStep, missingIn, type PlanContext, planOf, valuesOf } from './plan';

/** P1 is over, P2 is running, and P3 to P9 are still to come. */
const states = ['results', 'live', ...Array.from({ length: 7 }, () => 'default')];
/**
 * The id follows from the position, so with `states` '1' is over, '2' is running and '3' is the
 * first that can still be chosen by default.
 */
const periodsIn = (all: readonly string[]): Period[] =>
  all.map((state, index) => ({
    id: String(index + 1),
    name: `Race ${index + 1}`,
    shortName: `P${index + 1}`,
    state,
    isCancelled: false,
    startsAt: null,
    fixtureCount: 5,
    countryId: null,
    parentId: null,
  }));
const periods = periodsIn(states);
const [, running, next] = periods as [Period, Period, Period];
/**
 * The day takes over its parent's state, so slate '21' is live like P2, and slate '31' is still to
 * come like P3.
 */
const day = (id: string, parent: Period): Period => ({ ...parent, id, name: `Day ${id}` });
const planContext: PlanContext = { periods, slates: [day('21', running), day('31', next)] };

/**
 * Applies the changes from left to right. `reduce` can be passed as it is, since it ignores the
 * index and the array that come as further arguments.
 */
const withChanges = (draft: GameDraft, ...changes: Change[]) => changes.reduce(reduce, draft);
const blank = newDraft(periods, 0);
const choose = (values: Extract<Change, { do: 'choose' }>['values']): Change => ({ do: 'choose', values });
/**
 * The plan's values are spread last, so they win over those of the edited game. Without a game in
 * the context, only the plan's values are sent.
 */
const sentBody = (draft: GameDraft, context: PlanContext = planContext) =>
  toPayload({ ...context.game, ...valuesOf(planOf(draft, context)) });

/**
 * The only entry is the creator's own (`rostersCount` equals `userEntriesCount`), so the rules of
 * this game can still be changed.
 */
const league: EditedGame = {
  id: '7',
  type: 'league',
  format: 'fantasy',
  status: 'upcoming',
  name: 'Night Riders',
  startGamePeriodId: '4',
  endGamePeriodId: '9',
  gamePeriodIds: ['4', '5', '6', '7', '8', '9'],
  hasCustomLength: false,
  isOneOnOne: false,
  entriesLimit: 1,
  rostersLimit: null,
  rostersCount: 1,
  userEntriesCount: 1,
  isPublic: true,
};
/**
 * Seven entries, of which one is the creator's: that locks the rules although the game is still
 * upcoming.
 */
const enteredByFriends = { ...league, rostersCount: 7 };

const steps = ['type', 'format', 'period', 'structure', 'settings', 'entries'] as const;
/**
 * The messages come in the order of `steps`, and a step that lacks nothing adds none.
 */
const missing = (draft: GameDraft, context = planContext) =>
  steps.flatMap((step) => missingIn(planOf(draft, context), step) ?? []);

test('a league needs no more than a name', () => {
  expect(missing(blank)).toEqual(['nameYourGame']);
  const named = withChanges(blank, choose({ name: ' Night Riders ' }));
  expect(missing(named)).toEqual([]);
  // The range runs from the next period to the last one. `max_entries` is null although the draft
  // has a `rostersLimit` of 15, because `isLimited` is false.
  expect(sentBody(named)).toMatchObject({
    name: 'Night Riders',
    max_entries: null,
    multi_entry_limit: 3,
    is_contest: false,
    start_game_period_id: '3',
    end_game_period_id: '9',
  });
});

const named = withChanges(blank, choose({ name: 'Night Riders' }));
const contest = withChanges(named, choose({ type: 'contest' }));

// Each draft has a single fault, so the exact comparison also shows that no other step complains.
// 'AB ' has three characters, but counts as two letters because the space at its end is trimmed.
test.each([
  ['a league of one game period', withChanges(named, choose({ fromId: '4', toId: '4' })), ['choosePeriods']],
  [
    'a custom league of one game period',
    withChanges(named, choose({ isCustom: true }), { do: 'togglePeriod', id: '4' }),
    ['choosePeriods'],
  ],
  ['a contest without a slate', contest, ['chooseSlate']],
  [
    'a one-on-one game without an entry of its creator',
    withChanges(named, { do: 'setMode', isOneOnOne: true, isSlateLive: false }),
    ['chooseEntry'],
  ],
  ['a name of two letters', withChanges(blank, choose({ name: 'AB ' })), ['nameMinLength']],
  ['a name of 51 letters', withChanges(blank, choose({ name: 'A'.repeat(51) })), ['nameMaxLength']],
] as const)('%s is incomplete', (_, draft, expected) => {
  expect(missing(draft)).toEqual(expected);
});

// The game in the context makes the difference: the same 51 letters are refused above, where there
// is no game that already has them.
test('a game can keep a name that would be too long for a new one', () => {
  const game = { ...league, name: 'A'.repeat(51) };
  expect(missing(draftOf(game), { ...planContext, game })).toEqual([]);
});

test('with one game period left there are only contests', () => {
  const lateContext = { ...planContext, periods: periodsIn(['results', 'live', 'default']) };
  expect(newDraft(lateContext.periods, 0).type).toBe('contest');
  // `named` was made as a league while enough periods were left, and it stays one. It is the plan
  // that finds it too late, in the type step as well as in the period step.
  expect(missing(named, lateContext)).toEqual(['leagueTooLate', 'choosePeriods']);
});

test('a live slate limits the entries of a contest, until another slate or a league is chosen', () => {
  const live = withChanges(contest, choose({ slateId: '21' }));
  expect(sentBody(live)).toMatchObject({ is_contest: true, game_period_id: '21', max_entries: 10 });
  expect(sentBody(withChanges(live, choose({ slateId: '31' })))).toMatchObject({
    game_period_id: '31',
    max_entries: null,
  });
  // The draft still has slate '21' after the switch to a league, so the limit of ten must depend
  // on the type too.
  expect(sentBody(withChanges(live, choose({ type: 'league' })))).toMatchObject({
    is_contest: false,
    max_entries: null,
  });
});

test('one-on-one limits a game to one entry each, and multiplayer lifts the total limit again', () => {
  const duel = withChanges(named, { do: 'setMode', isOneOnOne: true, isSlateLive: false });
  expect(sentBody(duel)).toMatchObject({ is_one_on_one: true, multi_entry_limit: 1, max_entries: 2 });
  const many = withChanges(duel, { do: 'setMode', isOneOnOne: false, isSlateLive: false });
  // Leaving the one-on-one mode doesn't bring back the 3 entries per entrant from before:
  // `entriesLimit` stays at 1.
  expect(sentBody(many)).toMatchObject({ is_one_on_one: false, multi_entry_limit: 1, max_entries: null });
  // One entry per entrant times 5. This number is only kept ready in the draft, since `isLimited`
  // is false and null is sent.
  expect(planOf(many, planContext).rostersLimit).toBe(5);
});

test('if the first race of a range starts before the save, the league begins with the next race', () => {
  const draft = withChanges(named, choose({ fromId: '3', toId: '6' }));
  // Same nine periods, but P3 is running by now. The draft itself still begins with '3'.
  const later = { ...planContext, periods: periodsIn(['results', 'results', 'live', ...states.slice(3)]) };
  expect(planOf(draft, later).begunPeriod?.id).toBe('3');
  expect(sentBody(draft, later)).toMatchObject({ start_game_period_id: '4', end_game_period_id: '6' });
});

test('chosen teams enter up to the limit per entrant, and none of them enters a contest', () => {
  const roster = (slot: number, playedFor = 'team') => ({ slot, externalId: `r${slot}`, name: `T${slot}`, playedFor });
  const entering = withChanges(
    named,
    ...[3, 1, 2].map((slot): Change => ({ do: 'toggleRoster', roster: roster(slot) })),
    {
      do: 'toggleRoster',
      roster: roster(2),
    },
  );
  const slots = (draft: GameDraft) => planOf(draft, planContext).rosters.map(({ slot }) => slot);
  // Slot 2 was toggled twice and is out again, though by another object: rosters are compared by
  // slot. The others are sorted, whatever the order in which they were chosen.
  expect(slots(entering)).toEqual([1, 3]);
  expect(slots(withChanges(entering, choose({ entriesLimit: 1 })))).toEqual([1]);
  expect(slots(withChanges(entering, choose({ type: 'contest', slateId: '31' })))).toEqual([]);
});

const alwaysSent = ['name', 'max_entries', 'is_public'];
const pictureField = expect.stringMatching(/image/);

test.each([
  ['a range', league, { start_game_period_id: '4', end_game_period_id: '9' }],
  [
    'single game periods, one of them unknown here',
    { ...league, hasCustomLength: true, gamePeriodIds: ['2', '4', '17'] },
    { game_period_ids: ['2', '4', '17'] },
  ],
  [
    'a slate that can no longer be chosen',
    { ...league, type: 'contest', startGamePeriodId: '5', endGamePeriodId: '5' },
    { game_period_id: '5' },
  ],
])('renaming a game keeps %s', (_, game, expected) => {
  const context = { ...planContext, game };
  const body = sentBody(withChanges(draftOf(game), choose({ name: 'Day Riders' })), context);
  // All period fields are compared, so a range must not come with a list of single periods, nor
  // the other way round.
  const periodFields = Object.entries(body).filter(([key]) => key.includes('game_period'));
  expect([body.name, Object.fromEntries(periodFields)]).toEqual(['Day Riders', expected]);
});

test('renaming a running contest keeps its limit, even above ten entries', () => {
  const game = { ...league, type: 'contest', status: 'started', startGamePeriodId: '2', startGamePeriod: running };
  // The limit is put into both the draft and the game of the context, so that the name is the only
  // difference between them.
  const rename = (rostersLimit: number | null) => {
    const edited = { ...game, rostersLimit };
    return sentBody(withChanges(draftOf(edited), choose({ name: 'Day Riders' })), { ...planContext, game: edited })
      .max_entries;
  };
  expect([null, 500, 8].map(rename)).toEqual([null, 500, 8]);
});

test('a contest that moves to a live slate takes at most ten entries, as a new one does', () => {
  const onSunday = { ...league, type: 'contest', startGamePeriodId: '31', endGamePeriodId: '31' };
  const moved = (rostersLimit: number | null) => {
    const game = { ...onSunday, rostersLimit };
    return sentBody(withChanges(draftOf(game), choose({ slateId: '21' })), { ...planContext, game }).max_entries;
  };
  // No limit and 500 both become 10, while 8 is below the maximum and stays. In the test above the
  // slate isn't changed, so the same limits are kept.
  expect([null, 500, 8].map(moved)).toEqual([10, 10, 8]);
});

test("the limit per entrant can't be set below the creator's own entries, but stays if it was lower", () => {
  const game = { ...league, entriesLimit: 3, rostersCount: 2, userEntriesCount: 2 };
  const duel: Change = { do: 'setMode', isOneOnOne: true, isSlateLive: false };
  const missingInStructure = (change: Change, edited = game) =>
    missingIn(planOf(withChanges(draftOf(edited), change), { ...planContext, game: edited }), 'structure');
  // The arrow function is needed: `map` would otherwise pass the index as `edited`, in place of
  // the default game.
  expect([duel, choose({ entriesLimit: 1 })].map((change) => missingInStructure(change))).toEqual(
    Array(2).fill('ownEntriesFirst'),
  );
  expect(missingInStructure(choose({ entriesLimit: 2 }))).toBeUndefined();
  // The creator has two entries with a limit of one here, but the change doesn't touch the limit,
  // so it isn't held up.
  expect(missingInStructure(choose({ name: 'Day Riders' }), { ...game, entriesLimit: 1 })).toBeUndefined();
});

test.each(['started', 'finished'])('a save of a %s game sends only what can still change', (status) => {
  const game = { ...league, status };
  // The draft comes from the league before it started, and also changes a limit and the range.
  // Neither may reach the body.
  const draft = withChanges(draftOf(league), choose({ name: 'Day Riders', entriesLimit: 3, fromId: '5' }));
  expect(missing(draft, { ...planContext, game })).toEqual([]);
  expect(Object.keys(sentBody(draft, { ...planContext, game }))).toEqual([
    ...alwaysSent,
    ...Array(6).fill(pictureField),
  ]);
});

test('if friends enter a league while it is being changed, its rules stay as they were', () => {
  const opening = draftOf({ ...league, rostersLimit: 15 });
  const asContest = withChanges(opening, choose({ name: 'Day Riders', type: 'contest', slateId: '31' }));
  const duel = withChanges(opening, { do: 'setMode', isOneOnOne: true, isSlateLive: false });
  const game = { ...enteredByFriends, rostersLimit: 15 };
  const unchangedBody = toPayload(game);
  // The new name gets through, while the type and the slate that were changed with it are dropped.
  expect(sentBody(asContest, { ...planContext, game })).toEqual({ ...unchangedBody, name: 'Day Riders' });
  expect(sentBody(duel, { ...planContext, game })).toEqual(unchangedBody);
  const lateDrafts = [
    asContest,
    duel,
    withChanges(opening, choose({ fromId: '5' })),
    withChanges(opening, choose({ name: 'Day Riders' })),
  ];
  // The step whose change came too late, or undefined for the last draft, since a name can be
  // changed even now.
  expect(lateDrafts.map((draft) => lateStep(draft, game))).toEqual(['type', 'structure', 'period', undefined]);
  expect(lateStep(asContest, league)).toBeUndefined();
  const raised = withChanges(draftOf(game), choose({ rostersLimit: 20 }));
  expect(sentBody(raised, { ...planContext, game }).max_entries).toBe(20);
  // The total limit can still be raised, but its minimum is the 7 entries that the game has.
  expect(planOf(raised, { ...planContext, game }).minRostersLimit).toBe(7);
});

test('a game opens at the first step in which something can be changed', () => {
  const openedSteps = [league, enteredByFriends, { ...league, status: 'started' }].map((game) => draftOf(game).step);
  expect(openedSteps).toEqual(['type', 'settings', 'settings']);
});

test('changes from another tab are taken over, except where this tab has changed the same', () => {
  const opening = draftOf(league);
  const draft = withChanges(opening, { do: 'open', step: 'period' }, choose({ isPublic: false, entriesLimit: 2 }));
  const otherTabDraft = draftOf({ ...enteredByFriends, name: 'Day Riders', entriesLimit: 3 });
  const edited = rebaseDraft({ draft, opening }, otherTabDraft);
  // `entriesLimit` was changed in both tabs, from 1 to 2 here and to 3 there: this tab wins. The
  // name was changed only there, so it is taken over.
  expect(edited.draft).toMatchObject({ name: 'Day Riders', isPublic: false, entriesLimit: 2, step: 'period' });

  const duel = withChanges(opening, { do: 'setMode', isOneOnOne: true, isSlateLive: false });
  const limited = withChanges(opening, choose({ isLimited: true, rostersLimit: 20, entriesLimit: 3 }));
  // The limits must come from the same draft as the mode, whichever tab is rebased. The duel's
  // `entriesLimit` of 1 equals that of the opening, so compared by itself it would count as
  // unchanged, and the 3 of the other draft would slip in.
  const both = [rebaseDraft({ draft: limited, opening }, duel), rebaseDraft({ draft: duel, opening }, limited)];
  for (const { draft } of both) expect(isSameGame(draft, duel)).toBe(true); // not one-on-one with a limit of 20

  // After the rebase, undoing a change means going back to the other tab's values: 3 entries
  // rather than the 1 that this tab opened with. The differing step doesn't matter to
  // `isSameGame`.
  const undone = withChanges(edited.draft, choose({ isPublic: true, entriesLimit: 3 }));
  expect(isSameGame(undone, edited.opening)).toBe(true);
});
