// `GameEntryButton` lets users enter a game, or change their teams in it. `GamePrizesButton` shows the prizes first.
import { useSeason } from '../../foundation/season/scope';
import { type AppText, gameKindLabel, useText } from '../../l10n';
import { isOpenForEntries, rosterTypeOf } from '../../shared/games';
import { ActionButton } from '../../ui/kit/action-button';
import { Skeleton } from '../../ui/kit/skeleton';
import type { GameToEnter } from './entry-rules';
import { GamePrizesRow, showGamePrizes } from './game-prizes';
import { openGameEntry, promptEntriesAndJoin } from './open-game-entry';
import { useEntryBlocker, useHasNoTeam, useIsForOtherCountries } from './use-entry-blocker';

/**
 * Opens the prizes first and goes on to the entry only if the sheet resolves to true, which takes
 * a press on "Enter Now". `openGameEntry` then reads the game again and does its own checks, so
 * `canEnter` only decides whether that button is offered.
 */
export function GamePrizesButton({ game }: { game: GameToEnter }) {
  // Both conditions must hold: nothing blocks an entry, and the user has no team in the game yet.
  // With 2 entries the sheet still opens, but without "Enter Now".
  const canEnter = useEntryBlocker(game) === undefined && !game.userEntriesCount;
  const showPrizes = async () => {
    if (await showGamePrizes(game, canEnter)) await openGameEntry(game, { stayOnPage: true });
  };
  return <GamePrizesRow game={game} onPress={() => void showPrizes()} />;
}

/** A user without a team creates the first one, which then enters the game. */
export function GameEntryButton({ game }: { game: GameToEnter }) {
  const t = useText();
  const season = useSeason();
  const hasNoTeam = useHasNoTeam(game);
  const isForOtherCountries = useIsForOtherCountries(game);
  const isEntered = game.userEntriesCount > 0;
  // This return has to stay below the hooks, because React needs them to run in the same order on
  // each render.
  if (!isOpenForEntries(season, game)) return null;
  // Undefined means that the answer isn't known yet, so a placeholder holds the button's space. A
  // user who is already in the game doesn't wait for the country.
  if (hasNoTeam === undefined || (isForOtherCountries === undefined && !isEntered)) return <Skeleton height={56} />;
  if (hasNoTeam) {
    const label = t('createPrefix') + gameKindLabel(t, rosterTypeOf(game));
    // A user without a team has no slot in use, so the new team goes into slot 1.
    return <ActionButton expanded size="lg" label={label} onAction={() => promptEntriesAndJoin(game, 1)} />;
  }
  return (
    <ActionButton
      expanded
      size={isEntered ? 'md' : 'lg'}
      kind={isEntered ? 'outlined' : 'filled'}
      variant={isEntered ? 'dark' : 'accent'}
      label={labelOf(t, game)}
      onAction={() => openGameEntry(game, { stayOnPage: true })}
    />
  );
}

/**
 * The order matches `openGameEntry`, which sends games with a `countryId` or a `teamId` to the
 * change of league, and looks at the country first. For other games, 0 entries give "enter" and 3
 * give "addRemove".
 */
function labelOf(t: AppText, { teamId, countryId, userEntriesCount }: GameToEnter) {
  if (countryId) return t('changeCountry');
  if (teamId) return t('changeFavouriteTeam');
  return t(userEntriesCount ? 'addRemove' : 'enter');
}
