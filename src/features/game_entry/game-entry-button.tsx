// `GameEntryButton` is the way into a game, or to other teams in it; `GamePrizesButton` shows what there is to win first.
import { useSeason } from '../../foundation/scope';
import { useModel, useStore } from '../../foundation/use-store';
import { type AppText, gameKindLabel, useText } from '../../l10n';
import { isOpenForEntries, rosterTypeOf } from '../../shared/games';
import { allowsUserCountry } from '../../shared/user-country';
import { ActionButton } from '../../ui/kit/action-button';
import { Skeleton } from '../../ui/kit/skeleton';
import { GamePrizesRow, showGamePrizes } from './game-prizes';
import { openGameEntry, promptEntriesAndJoin } from './open-game-entry';
import { barrierTo, type EnteredGame, entryPeriodId } from './save-entries';

export function GamePrizesButton({ game }: { game: EnteredGame }) {
  const canEnter = useBarrier(game) === undefined && !game.userEntriesCount;
  const showPrizes = async () => {
    if (await showGamePrizes(game, canEnter)) await openGameEntry(game, { stayOnPage: true });
  };
  return <GamePrizesRow game={game} onPress={() => void showPrizes()} />;
}

/** The user has no team that could enter the game. Undefined until that is known. */
export function useHasNoTeam(game: EnteredGame): boolean | undefined {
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

/** The game is for the people of other countries. Undefined until that is known. */
function useIsForeign({ countries, competitionUuid, seasonUuid }: EnteredGame): boolean | undefined {
  const { model: user, status } = useModel('gameUser', countries.length ? { competitionUuid, seasonUuid } : undefined);
  if (!countries.length) return false;
  if (!user) return status === 'loading' ? undefined : false; // the back end will know
  return !allowsUserCountry(countries, user.countryId);
}

export function useBarrier(game: EnteredGame) {
  const entrant = { hasNoTeam: useHasNoTeam(game), isForeign: useIsForeign(game) };
  return barrierTo(game, useSeason(), entrant);
}

/** Whoever has no team yet makes the first one, and is in with it. */
export function GameEntryButton({ game }: { game: EnteredGame }) {
  const t = useText();
  const season = useSeason();
  const hasNoTeam = useHasNoTeam(game);
  const isForeign = useIsForeign(game);
  const isIn = game.userEntriesCount > 0;
  if (!isOpenForEntries(season, game)) return null;
  if (hasNoTeam === undefined || (isForeign === undefined && !isIn)) return <Skeleton height={56} />;
  if (hasNoTeam) {
    const label = t('createPrefix') + gameKindLabel(t, rosterTypeOf(game));
    return <ActionButton expanded size="lg" label={label} onAction={() => promptEntriesAndJoin(game, 1)} />;
  }
  return (
    <ActionButton
      expanded
      size={isIn ? 'md' : 'lg'}
      kind={isIn ? 'outlined' : 'filled'}
      variant={isIn ? 'dark' : 'accent'}
      label={labelOf(t, game)}
      onAction={() => openGameEntry(game, { stayOnPage: true })}
    />
  );
}

function labelOf(t: AppText, { teamId, countryId, userEntriesCount }: EnteredGame) {
  if (countryId) return t('changeCountry');
  if (teamId) return t('changeFavouriteTeam');
  return t(userEntriesCount ? 'addRemove' : 'enter');
}
