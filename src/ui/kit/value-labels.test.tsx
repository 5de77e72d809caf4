/*
 * Each test renders a label or text view to static markup and compares the pieces that
 * `renderedParts` cuts out of it: the text, the direction of a change and the accessible name.
 * Prices and signed points are checked on all three pieces, game periods only on their text. No
 * DOM is needed, and effects don't run in such a render.
 */
import type { ReactElement } from 'react';
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import { GamePeriodLabel } from './game-period-label';
import { GamePeriods } from './game-periods';
import { PriceChangeLabel } from './price-label';
import { SignedValueText } from './signed-value-text';

/**
 * Tags are cut out, so text hidden by styles still counts. Of each attribute only the first match
 * is returned, or undefined if the markup has none.
 */
const renderedParts = (view: ReactElement) => {
  const markup = renderToStaticMarkup(view);
  return [
    markup.replace(/<[^>]+>/g, ''),
    /data-change="(\w+)"/.exec(markup)?.[1],
    /aria-label="([^"]+)"/.exec(markup)?.[1],
  ];
};

// The visible text drops the minus: -30 reads "$0.3M", and only `data-change` and the label tell
// that it fell.
test('a price change shows its amount, and has the sign in its label', () => {
  expect(renderedParts(<PriceChangeLabel amount={-30} />)).toEqual(['$0.3M', 'down', '-$0.3M']);
  expect(renderedParts(<PriceChangeLabel amount={0} />)).toEqual(['$0.0M', 'none', '$0.0M']);
});

test.each([
  [<SignedValueText key="" value={12.5} colored unit />, '+12.5 pts', 'up'],
  [<SignedValueText key="" value={1} hidePlus unit />, '1 pt', undefined],
  [<SignedValueText key="" value={-1} colored unit />, '-1 pt', 'down'],
  [<SignedValueText key="" value={0} colored />, '0', undefined],
  [<SignedValueText key="" value={0} zeroText="-" unit />, '-', 'up'],
])('points are shown as $1', (view, text, tone) => {
  expect(renderedParts(view)).toEqual([text, tone, undefined]);
});

// The date is 5 March, as months count from 0. Id "1" equals the season's `gamePeriodId`, so it is
// "Live" although its state is still "created"; "overall" stays empty even when live.
test('a game period shows its day, "TBC" without one, or that it is live', () => {
  const season = { gamePeriodId: '1', isUnlocking: true };
  const period = { id: '2', state: 'created', isCancelled: false, startsAt: new Date(2025, 2, 5) };
  // `startsAt: null` needs its own type here, since `period` is inferred to hold a `Date`.
  const label = (change: Partial<typeof period> | { startsAt: null }) =>
    renderedParts(<GamePeriodLabel period={{ ...period, ...change }} season={season} />)[0];
  expect(label({})).toBe('05 Mar');
  expect(label({ startsAt: null })).toBe('TBC');
  expect(label({ id: '1' })).toBe('Live');
  expect(label({ id: 'overall', state: 'live' })).toBe('');
});

// Neighbours in the season become a range: PMD, KAS and DUN have the orders 0, 1 and 2. PMD, DUN
// and VAL have 0, 2 and 4, so they are listed, and from the fourth on they are only counted.
test.each([
  ['PMD', 'PMD Grand Prix'],
  ['PMD KAS DUN', 'PMD to DUN'],
  ['PMD DUN VAL', 'PMD, DUN and VAL'],
  ['PMD DUN VAL HOL', 'PMD, DUN and 2 more'],
])('a game in the periods %s shows "%s"', (names, text) => {
  const season = ['PMD', 'KAS', 'DUN', 'LAG', 'VAL', 'FJO', 'HOL'];
  const chosen = names.split(' ').map((shortName) => ({
    id: shortName,
    name: `${shortName} Grand Prix`,
    shortName,
    order: season.indexOf(shortName),
    state: 'live',
    isCancelled: false,
    startsAt: null,
  }));
  const game = {
    status: 'started',
    gamePeriodIds: names.split(' '),
    startGamePeriod: chosen[0] ?? null,
    endGamePeriod: chosen.at(-1) ?? null,
    chosenPeriods: chosen,
  };
  expect(renderedParts(<GamePeriods game={game} season={undefined} />)[0]).toBe(text);
});
