// `useEntryBlocker(game)` returns the text key of why the user can't enter a game. Undefined if that is possible.
import { useSeason } from '../../foundation/season/scope';
import { useModel, useStore } from '../../foundation/store/use-store';
import { rosterTypeOf } from '../../shared/games';
import { allowsUserCountry } from '../../shared/user-country';
import { entryBlocker, entryPeriodId, type GameToEnter } from './entry-rules';

/**
 * Whether the user has no team that could enter the game. Undefined while the teams load. False where none is needed: in a game that the
 * user has entered, and in the league of a team or country.
 */
export function useHasNoTeam(game: GameToEnter): boolean | undefined {
  const season = useSeason();
  const { competitionUuid, seasonUuid, teamId, countryId } = game;
  const gamePeriodId = season && entryPeriodId(game, season);
  const { status } = useStore(
    'rosters',
    gamePeriodId ? { competitionUuid, seasonUuid, type: rosterTypeOf(game), gamePeriodId } : undefined,
  );
  if (!gamePeriodId || game.userEntriesCount || teamId || countryId) return false;
  return status === 'loading' ? undefined : status === 'empty';
}

/** Undefined while the user's country is loading. */
export function useIsForOtherCountries({ countries, competitionUuid, seasonUuid }: GameToEnter): boolean | undefined {
  const { model: user, status } = useModel('gameUser', countries.length ? { competitionUuid, seasonUuid } : undefined);
  if (!countries.length) return false;
  if (!user) return status === 'loading' ? undefined : false; // without the user's country, the back end decides
  return !allowsUserCountry(countries, user.countryId);
}

export function useEntryBlocker(game: GameToEnter) {
  const eligibility = { hasNoTeam: useHasNoTeam(game), isForOtherCountries: useIsForOtherCountries(game) };
  return entryBlocker(game, useSeason(), eligibility);
}
