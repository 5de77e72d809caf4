// Whether the user can enter a game, and with which teams.
import type { ReadRow } from '../../data/reads';
import { openPeriodId } from '../../foundation/season/scope';
import type { Season } from '../../models/season';
import { isUpcoming } from '../../shared/game-period-status';
import { hasRoom, isOpenForEntries } from '../../shared/games';

/** A game with all that entering it depends on. */
export type GameToEnter = ReadRow<'game'>;

/** The game period whose teams enter: that of a contest, if it is known, else the open one. */
export const entryPeriodId = ({ type, startGamePeriodId }: GameToEnter, season: Season) =>
  (type === 'contest' && startGamePeriodId) || openPeriodId(season);

/** The game period of a contest, for which new teams are made. Undefined for a league. */
export const contestPeriod = ({ type, startGamePeriod }: GameToEnter) =>
  (type === 'contest' && startGamePeriod) || undefined;

/** Whether a team can still be made for the game: for a contest until its start, for a league while teams can be changed. */
export const canMakeRoster = (game: GameToEnter, season: Season | undefined) => {
  const period = contestPeriod(game);
  return game.status !== 'finished' && (period ? isUpcoming(period) : Boolean(season?.unlockedGamePeriodId));
};

/** Facts about the user. Undefined while they are loading. */
interface Eligibility {
  hasNoTeam: boolean | undefined;
  /** The game is for other countries. */
  isForOtherCountries: boolean | undefined;
}

/** Why the user can't enter a game. Undefined if that is possible. */
export function entryBlocker(
  game: GameToEnter,
  season: Season | undefined,
  { hasNoTeam, isForOtherCountries }: Eligibility,
) {
  if (!isOpenForEntries(season, game)) return 'gameIsClosed';
  if (game.userEntriesCount || game.teamId || game.countryId) return undefined;
  if (isForOtherCountries) return 'leagueRestricted';
  if (!hasRoom(game)) return 'gameIsFull';
  return hasNoTeam && !canMakeRoster(game, season) ? 'onlyEarlierLineups' : undefined;
}
