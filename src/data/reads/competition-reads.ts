// Competitions and their seasons.
import { eq } from 'drizzle-orm';
import { byName } from '../../database/conditions';
import { select } from '../../models/entities';
import { firstGameCalls } from '../calls/first-game-calls';
import { fetchAndStore } from '../fetch-and-store';
import { read, seasonRead } from './read';

export const competitionReads = {
  competitions: read({
    allowsAnonymous: true,
    freshness: 60,
    rows: (_: null, context) =>
      select('competitions', context, {
        where: (competition) => eq(competition.isHidden, false),
        orderBy: (competition) => [byName(competition.name)],
      }),
    // The settings are read at each fetch, not when the module is loaded.
    fetch: (_, services) =>
      fetchAndStore(services, firstGameCalls.competitions(services.settings.find('competitions', 'list'))),
  }),
  season: seasonRead('seasons', {
    call: firstGameCalls.season,
    allowsAnonymous: true,
    freshness: 60,
    // The reply also brings the season's game periods and pitch positions, which other reads take
    // from the database. This read returns just the season with the requested id.
    where: (season, { seasonUuid }) => eq(season.uuid, seasonUuid),
  }),
};
