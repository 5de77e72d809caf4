/*
 * Supplies example views of prices, points and game periods as rows of a caption and an element.
 * The fixtures build on each other by spreading: `period` gives `start`, which gives `game`, then
 * `longGame` and `gameWithGaps`. A change to an early one therefore reaches the samples further
 * down.
 */
import { GamePeriodLabel } from './game-period-label';
import { GamePeriods } from './game-periods';
import { PriceChangeLabel, PriceLabel } from './price-label';
import type { Samples } from './samples';
import { SignedValueText } from './signed-value-text';

/**
 * Its id differs from that of `period`, so the samples vary by the period's own state, day and
 * cancellation, not by being the season's current one.
 */
const season = { gamePeriodId: '1', isUnlocking: false };
const period = { id: '2', state: 'created', isCancelled: false, startsAt: new Date(2025, 2, 5) };
const start = { ...period, name: 'Harbour Grand Prix', shortName: 'Harbour' };
/**
 * Start and end are the same object, which makes this a game of one period.
 */
const game = {
  status: 'upcoming',
  gamePeriodIds: ['2'],
  startGamePeriod: start,
  endGamePeriod: start,
  chosenPeriods: [],
};
const longGame = {
  ...game,
  gamePeriodIds: ['2', '3'],
  endGamePeriod: { id: '3', name: 'Summit Grand Prix', shortName: 'Summit' },
};
/**
 * `index * 2` gives the orders 0, 2 and 4. With no two in a row, the periods can't be shown as one
 * range.
 */
const gameWithGaps = {
  ...longGame,
  chosenPeriods: ['HAR', 'SUM', 'DUN'].map((shortName, index) => ({ name: shortName, shortName, order: index * 2 })),
};

/**
 * `satisfies` checks the shape without widening the export's type.
 */
export default {
  title: 'Values',
  rows: [
    ['Price', <PriceLabel key="price" amount={1450} />],
    ['Price rises', <PriceChangeLabel key="rises" amount={20} />],
    ['Price falls', <PriceChangeLabel key="falls" amount={-30} />],
    ['Price stays', <PriceChangeLabel key="stays" amount={0} />],
    ['Points won', <SignedValueText key="won" value={12.5} colored unit />],
    ['Points lost', <SignedValueText key="lost" value={-3} colored unit />],
    ['Period to come', <GamePeriodLabel key="upcoming" period={period} season={season} />],
    ['Without a day', <GamePeriodLabel key="open" period={{ ...period, startsAt: null }} season={season} />],
    ['Running', <GamePeriodLabel key="live" period={{ ...period, state: 'live' }} season={season} />],
    ['Cancelled', <GamePeriodLabel key="cancelled" period={{ ...period, isCancelled: true }} season={season} />],
    ['Over', <GamePeriodLabel key="results" period={{ ...period, state: 'results' }} season={season} />],
    ['Loading', <GamePeriodLabel key="loading" period={undefined} season={season} />],
    ['Game of one period', <GamePeriods key="game" game={game} season={season} />],
    ['Game of several periods', <GamePeriods key="long" game={longGame} season={season} />],
    ['Game of some periods', <GamePeriods key="some" game={gameWithGaps} season={season} />],
  ],
} satisfies Samples;
