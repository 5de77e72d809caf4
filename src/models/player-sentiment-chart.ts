import { instant, numbers, type Row, table, text } from '../database/table';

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
