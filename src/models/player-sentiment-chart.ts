import { instant, numbers, type Row, table, text } from '../database/table';
import { jsonToScaledInt, objectOf, requiredText } from './json';
import { type Reader, row, seasonOf } from './reader';

/** The price chart and the sentiment chart of one player in a competition and season, as one row. */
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

const points = (text: unknown) =>
  String(text ?? '')
    .split('|')
    .filter(Boolean);

export const readPlayerSentimentChart: Reader = (item, context) => {
  const { sentiment, price } = objectOf(item.chart_data);
  const scope = seasonOf(context);
  const playerId = requiredText(item, 'player_id');
  return [
    row(playerSentimentCharts, {
      ...scope,
      id: ['chart', scope.competitionUuid, scope.seasonUuid, playerId].join(':'),
      playerId,
      prices: points(context.plain(price)).map((value) => jsonToScaledInt(value, 0, 1000) ?? 0),
      data: points(context.plain(sentiment)).map(Number),
      updatedAt: context.now,
    }),
  ];
};
