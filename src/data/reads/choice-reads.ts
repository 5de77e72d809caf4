// What selectors and filters offer, out of what the cache holds: played game periods, picked players, prices.
import { and, eq, type SQL, sql } from 'drizzle-orm';
import { select } from '../../models/entities';
import { gameEntries } from '../../models/game-entry';
import { rosters } from '../../models/roster';
import { OVERALL } from '../../shared/rosters';
import type { SeasonScope } from '../remote';
import { read } from './read';
import { isInSeason, seasonKey } from './season-condition';

export const choiceReads = {
  /** The game periods for which the user has a team in a slot that has entered the game. */
  playedGamePeriods: read({
    key: (args: SeasonScope & { gameId: string }) => seasonKey('played-game-periods', args, args.gameId),
    rows: (args, user) =>
      select(
        'gamePeriods',
        user,
        { fields: ['id', 'name', 'order'] },
        {
          where: (period) => {
            const isPlayed = and(
              eq(rosters.gamePeriodId, period.id),
              isInSeason(rosters, args),
              eq(rosters.userId, user.userId ?? ''),
              isInSeason(gameEntries, args),
              eq(gameEntries.userId, rosters.userId),
              eq(gameEntries.slot, rosters.slot),
              eq(gameEntries.gameId, args.gameId),
            );
            return and(
              isInSeason(period, args),
              sql`exists (select 1 from ${rosters} join ${gameEntries} where ${isPlayed})`,
            );
          },
          orderBy: (period) => [period.order],
        },
      ),
  }),
  /** Which players the user has picked for a game period, and in which of the teams. */
  pickedPlayers: read({
    key: (args: SeasonScope & { gamePeriodId: string }) => seasonKey('picked-players', args, args.gamePeriodId),
    rows: (args, user) =>
      select(
        'pickedPlayers',
        user,
        { fields: ['playerId'], with: { roster: { fields: ['slot'] } } },
        {
          where: (pick, { roster }) =>
            and(
              isInSeason(pick, args),
              eq(roster.userId, user.userId ?? ''),
              eq(roster.gamePeriodId, args.gamePeriodId),
            ),
        },
      ),
  }),
  /** The lowest and the highest price of a season's players, in hundredths; 0 when none is known. */
  priceRange: read({
    key: (args: SeasonScope) => seasonKey('price-range', args),
    rows: (args, user) =>
      select(
        'players',
        user,
        { fields: [] },
        {
          extras: (player): { lowest: SQL<number>; highest: SQL<number> } => ({
            lowest: sql`coalesce(min(${player.price}), 0)`,
            highest: sql`coalesce(max(${player.price}), 0)`,
          }),
          where: (player) => and(isInSeason(player, args), eq(player.gamePeriodId, OVERALL)),
        },
      ),
  }),
};
