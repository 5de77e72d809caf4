/*
 * Builds bare report cards, runs them through `layoutOf` and then `linesOf`, and compares only the
 * ids that come out, so both the choice and the order of lines are checked. The cards hold just
 * the fields those functions read, hence the casts. The last tests cover reports that have no
 * layout and the positions offered for a streak.
 */
import { expect, test } from 'vitest';
import { layoutOf, linesOf, positionsOf, type ReportCard, type ReportLine } from './reports';

/**
 * `linesOf` flattens all of these lists but `scores`. If one were missing, an undefined line would
 * reach the position filter and throw.
 */
const emptyCard = { boosters: [], countries: [], leagues: [], lineups: [], players: [], scores: [], teams: [] };
const race = { id: 'race', fixtureType: 'race', targets: { dr: 5 }, order: 1 };
const streak = (count: number) => [{ type: race, count, pitchPositionUuid: 'dr' }];

/**
 * Gives undefined when the type has no layout, so a mistyped type fails the comparison.
 */
function idsOf(type: string, players: ReportLine[], positionId?: string) {
  const card = { ...emptyCard, kind: 'player', type, players } as unknown as ReportCard;
  const layout = layoutOf(card);
  return layout && linesOf(card, layout, positionId).map(({ id }) => id);
}

// Price decreases sort upwards, so -150 comes before -20. In the last row neither line has a
// streak: they compare as equal and keep their given order.
test.each<[string, ReportLine[], string[]]>([
  [
    'biggest_price_decreases_by_position',
    [
      { id: 'a', difference: -20 },
      { id: 'b', difference: -150 },
    ],
    ['b', 'a'],
  ],
  [
    'biggest_price_increases_by_position',
    [
      { id: 'a', difference: 120 },
      { id: 'b', difference: 300 },
    ],
    ['b', 'a'],
  ],
  [
    'race_streaks_by_position',
    [
      { id: 'none' },
      { id: 'two', streaks: streak(2) },
      { id: 'full', streaks: streak(6) },
      { id: 'four', streaks: streak(4) },
    ],
    ['full', 'four', 'two', 'none'],
  ],
  ['top_tirrels_by_position', [{ id: 'b' }, { id: 'a' }], ['b', 'a']],
])('%s: %j are sorted into %j', (type, lines, expected) => expect(idsOf(type, lines)).toEqual(expected));

test('a report shows the lines of one position, or the players of a best team', () => {
  const at = (positionId: string) => ({ id: positionId, player: { positionId } }) as ReportLine;
  expect(idsOf('most_expensive_by_position', [at('1'), at('2')], '2')).toEqual(['2']);
  const type = 'team_of_the_week_with_mega_player_booster';
  // Only the first lineup is read, so player 3 must not turn up.
  const lineups = [
    { id: 'best', pickedPlayers: [at('1'), at('2')] },
    { id: 'second', pickedPlayers: [at('3')] },
  ];
  const card = { ...emptyCard, kind: 'lineup', type, lineups } as unknown as ReportCard;
  const layout = layoutOf(card);
  expect(layout && linesOf(card, layout).map(({ id }) => id)).toEqual(['1', '2']);
});

test('an unknown kind has no report, nor has a type that is unknown for its kind', () => {
  for (const [kind, type] of [
    ['player', 'streaks'],
    ['lineup', 'top_boosted'],
    ['match', 'any'],
  ] as const)
    expect(layoutOf({ kind, type })).toBeUndefined();
});

test('a report about a streak offers only the positions that can have it', () => {
  const positions = [
    { id: '1', uuid: 'dr' },
    { id: '2', uuid: 'cr' },
  ];
  const offered = (streakTypeId: string | null, isFilterable = true) =>
    positionsOf({ isFilterable, streakTypeId }, positions, { streakTypes: [race] }).map(({ id }) => id);
  // `race` has a target for `dr` alone, which leaves position 1. A null streak type rules out
  // nothing.
  expect([offered('race'), offered(null), offered('race', false)]).toEqual([['1'], ['1', '2'], []]);
});
