// The current competition and season: `useCompetition()`, `useSeason()`, and `useSeasonScope()` for what a read of the store needs.
// A component renders again only when the value that it reads changes.
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { SeasonScope } from '../../data/remote';
import type { Competition } from '../../models/competition';
import type { Season } from '../../models/season';

interface CompetitionScope {
  scope: SeasonScope | undefined;
  competition: Competition | undefined;
  /** Loaded a moment after the scope. */
  season: Season | undefined;
}

export const competitionScope = createStore<CompetitionScope>(() => ({
  scope: undefined,
  competition: undefined,
  season: undefined,
}));

/** Stands in an address for a competition or season that isn't known yet. */
export const LOADING = '<loading>';

type Competitions = readonly Pick<Competition, 'uuid' | 'seasons'>[];
type ScopeParams = { competition?: string; season?: string };

const unlessLoading = (value: string | undefined) => (value === LOADING ? undefined : value);

/** Without a competition in the address, takes the current one; for an unknown one, the first. Without a known season, the newest. */
export function pickScope(
  competitions: Competitions,
  params: ScopeParams,
  current?: Pick<SeasonScope, 'competitionUuid'>,
): SeasonScope | undefined {
  const wantedUuid = unlessLoading(params.competition) ?? current?.competitionUuid;
  const competition = competitions.find(({ uuid }) => uuid === wantedUuid) ?? competitions[0];
  const seasonUuid = competition?.seasons.find((uuid) => uuid === params.season) ?? competition?.seasons[0];
  return competition && seasonUuid ? { competitionUuid: competition.uuid, seasonUuid } : undefined;
}

/** Whether the competition and the season in an address are known. True if it names none. */
export function knowsScope(competitions: Competitions, { competition, season }: ScopeParams): boolean {
  if (!unlessLoading(competition)) return true;
  const found = competitions.find(({ uuid }) => uuid === competition);
  return found !== undefined && (!unlessLoading(season) || found.seasons.includes(season as string));
}

/** A value of the scope, as `useCompetitionScope(({ season }) => season?.isLocked)`. */
export const useCompetitionScope = <Value>(selector: (scope: CompetitionScope) => Value): Value =>
  useStore(competitionScope, selector);

export const useSeasonScope = () => useCompetitionScope(({ scope }) => scope);
export const useCompetition = () => useCompetitionScope(({ competition }) => competition);
export const useSeason = () => useCompetitionScope(({ season }) => season);

/** For event handlers: the scope, as soon as it is known. */
export const knownScope = () =>
  new Promise<SeasonScope>((resolve) => {
    const check = ({ scope }: CompetitionScope) => {
      if (!scope) return;
      stop();
      resolve(scope);
    };
    const stop = competitionScope.subscribe(check);
    check(competitionScope.getState());
  });

type Periods = Pick<Season, 'unlockedGamePeriodId' | 'gamePeriodId'>;

/** The game period for which teams can be changed, else the one that is being played. */
export const openPeriodId = ({ unlockedGamePeriodId, gamePeriodId }: Periods) => unlockedGamePeriodId ?? gamePeriodId;

/** The game periods that may still have a day to play for: the one that is being raced, and the open one. */
export const playedPeriodIds = (season: Periods) => [...new Set([season.gamePeriodId, openPeriodId(season)])];
