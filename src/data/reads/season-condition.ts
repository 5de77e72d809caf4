import { and, eq } from 'drizzle-orm';
import type { AnyTable } from '../../database/table';
import type { SeasonScope } from '../remote';

/** What lies under the competition and season that a read is for. */
export const isInSeason = (own: AnyTable, { competitionUuid, seasonUuid }: SeasonScope) =>
  and(eq(own.competitionUuid, competitionUuid), eq(own.seasonUuid, seasonUuid));

/** Names a read with the season, and whatever else it depends on. */
export const seasonKey = (
  name: string,
  { competitionUuid, seasonUuid }: SeasonScope,
  ...rest: (string | undefined)[]
) => [name, competitionUuid, seasonUuid, ...rest.map((part) => part ?? '')].join(':');
