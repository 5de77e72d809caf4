// Competitions and what belongs to their calendar.
import { eq } from 'drizzle-orm';
import { select } from '../../models/entities';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import { read } from './read';

export const competitionReads = {
  competitions: read({
    key: () => 'competitions',
    rows: (_: null, user) =>
      select('competitions', user, {}, { where: (own) => eq(own.isHidden, false), orderBy: (own) => [own.name] }),
    fetch: (_, services) => fetchList(services, gameCalls.competitions()),
  }),
};
