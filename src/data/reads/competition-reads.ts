// Competitions and their seasons.
import { eq } from 'drizzle-orm';
import { byName } from '../../database/conditions';
import { select } from '../../models/entities';
import { firstGameCalls } from '../calls/first-game-calls';
import { fetchList } from '../fetch-list';
import { read, seasonRead } from './read';

export const competitionReads = {
  competitions: read({
    allowsAnonymous: true,
    freshness: 60,
    rows: (_: null, user) =>
      select('competitions', user, { where: (own) => eq(own.isHidden, false), orderBy: (own) => [byName(own.name)] }),
    fetch: (_, services) =>
      fetchList(services, firstGameCalls.competitions(services.settings.find('competitions', 'list'))),
  }),
  season: seasonRead('seasons', {
    call: firstGameCalls.season,
    allowsAnonymous: true,
    freshness: 60,
    where: (own, { seasonUuid }) => eq(own.uuid, seasonUuid),
  }),
};
