// What selectors and filters offer, mostly from the cache: played game periods, picked players, prices.
import { and, eq, not, type SQL, sql } from 'drizzle-orm';
import { from } from '../../database/scope';
import { select } from '../../models/entities';
import { gameEntries } from '../../models/game-entry';
import { rosters } from '../../models/roster';
import { OVERALL } from '../../shared/rosters';
import type { SeasonScope } from '../remote';
import { read, seasonRead } from './read';
import { type RostersArgs, rosterReads } from './roster-reads';

export const choiceReads = {
  /** The game periods for which the user has a team in a slot that has entered the game. */
  playedGamePeriods: seasonRead('gamePeriods', {
    fields: ['id', 'name', 'order'],
    where: (period, { gameId }: SeasonScope & { gameId: string }, context) => {
      const entry = from(gameEntries, context, and(eq(gameEntries.slot, rosters.slot), eq(gameEntries.gameId, gameId)));
      const isEntered = sql`exists (select 1 ${entry})`;
      return sql`exists (select 1 ${from(rosters, context, and(eq(rosters.gamePeriodId, period.id), isEntered))})`;
    },
    orderBy: (period) => [period.order],
  }),
  /** Which players the user has picked for a game period, and in which of the teams. */
  pickedPlayers: read({
    rows: ({ type, gamePeriodId }: RostersArgs, context) =>
      select('pickedPlayers', context, {
        fields: ['playerId'],
        with: { roster: { fields: ['slot'] } },
        where: (_, { roster }) => and(eq(roster.type, type), eq(roster.gamePeriodId, gamePeriodId)),
      }),
    // These rows come with the teams, which the page has mostly fetched already.
    sharedFetchKey: rosterReads.rosters.sharedFetchKey,
    fetch: rosterReads.rosters.fetch,
  }),
  /** The lowest and highest price of all players, or of those of a day. In hundredths; 0 if there are none. */
  priceRange: seasonRead('players', {
    fields: [],
    extras: (player): { lowest: SQL<number>; highest: SQL<number> } => ({
      lowest: sql`coalesce(min(${player.price}), 0)`,
      highest: sql`coalesce(max(${player.price}), 0)`,
    }),
    where: (player, { gamePeriodId = OVERALL }: SeasonScope & { gamePeriodId?: string }) =>
      and(eq(player.gamePeriodId, gamePeriodId), not(player.hidden)),
  }),
};
