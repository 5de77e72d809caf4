/*
 * Stores the price and sentiment charts of a player as two lists of numbers in one row for each
 * player and season. Each chart arrives as one encrypted text, which is decrypted, split at "|"
 * and converted point by point.
 */
import { seasonScopeOf } from '../database/scope';
import { instant, numbers, type Row, table, text } from '../database/table';
import { ifSent, jsonToDouble, jsonToScaledInt, objectOf, requiredText } from './json';
import { type ReadContext, type Reader, readEach, row } from './reader';

/** The price chart (`prices`, in thousandths) and the sentiment chart (`data`) of a player. */
export const playerSentimentCharts = table('player_sentiment_charts', ['id', 'competitionUuid', 'seasonUuid'], {
  id: text(1, 255),
  playerId: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  prices: numbers(),
  data: numbers(),
  updatedAt: instant(),
});
export type PlayerSentimentChartRow = Row<typeof playerSentimentCharts>;

const readChart = (value: unknown, context: ReadContext, readPoint: (point: string) => number) =>
  ifSent(value, (text) => {
    const points = String(context.decrypt(text) ?? '').split('|');
    // Empty pieces go before the conversion, so "4.5||4.6" gives two points and an empty text
    // gives an empty list, not a zero.
    return readEach(points.filter(Boolean), context.onMalformedItem, readPoint);
  });

export const readPlayerSentimentChart: Reader = (item, context) => {
  const { sentiment, price } = objectOf(item.chart_data);
  const scope = seasonScopeOf(context);
  const playerId = requiredText(item, 'player_id');
  // A price point "4.5" is stored as 4500. The empty lists at the end are for a new row whose
  // charts weren't sent.
  return [
    row(
      playerSentimentCharts,
      {
        ...scope,
        id: ['chart', scope.competitionUuid, scope.seasonUuid, playerId].join(':'),
        playerId,
        prices: readChart(price, context, (value) => jsonToScaledInt(value, 0, 1000) ?? 0),
        data: readChart(sentiment, context, (value) => jsonToDouble(value) as number),
        updatedAt: context.now,
      },
      { prices: [], data: [] },
    ),
  ];
};
