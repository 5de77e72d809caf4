// Stands on a game's page: what the game is, and the way in, or to other teams in it.
import { openPeriodId, useSeason, useSeasonScope } from '../../foundation/scope';
import { useStore } from '../../foundation/use-store';
import { type AppText, gameKindLabel, useText } from '../../l10n';
import { isOpenForEntries, rosterTypeOf } from '../../shared/games';
import { ActionButton } from '../../ui/kit/action-button';
import styles from './game-entry-card.module.css';
import { GameInfo } from './game-info';
import { GamePrizesRow, showGamePrizes } from './game-prizes';
import { openGameEntry, promptEntriesAndJoin } from './open-game-entry';
import type { EnteredGame } from './save-entries';

/**
 * The prizes row and the entry button lead to the same `enter`, so both ways in run the same
 * checks and leave the user on this page once a team has entered.
 */
export function GameEntryCard({ game }: { game: EnteredGame }) {
  useStore('enteredGames', useSeasonScope()); // another phone may have changed them
  // Here this means only that the game takes entries, whether or not the user is in it. An open
  // game with 2 entries therefore keeps its button for changing teams, while the prizes sheet,
  // which also asks for a count of 0, leaves out "Enter Now".
  const canEnter = isOpenForEntries(useSeason(), game);
  const enter = () => openGameEntry(game, { stayOnPage: true });
  const showPrizes = async () => {
    if (await showGamePrizes(game, canEnter && !game.userEntriesCount)) await enter();
  };
  return (
    <section className={styles.card}>
      <GameInfo game={game} />
      {game.hasPrizes && <GamePrizesRow game={game} onPress={() => void showPrizes()} />}
      {canEnter && (
        <div className={styles.action}>
          <EntryButton game={game} onEnter={enter} />
        </div>
      )}
    </section>
  );
}

/** Whoever has no team yet makes the first one, and is in with it. */
function EntryButton({ game, onEnter }: { game: EnteredGame; onEnter: () => Promise<void> }) {
  const t = useText();
  const season = useSeason();
  const type = rosterTypeOf(game);
  const { competitionUuid, seasonUuid } = game;
  // A contest is tied to the period in which it starts. Other games use the period that is open in
  // the season, which can't be known before the season is.
  const gamePeriodId = game.type === 'contest' ? game.startGamePeriodId : season && openPeriodId(season);
  // Teams are looked up by type and period, so a user with teams of the other type can still count
  // as having none for this game. Without a period there is nothing to look up.
  const { status } = useStore(
    'rosters',
    gamePeriodId ? { competitionUuid, seasonUuid, type, gamePeriodId } : undefined,
  );
  // Only a confirmed "empty" offers the first team; with any other status the usual button shows.
  // The entry count matters because an entry can outlast its team: such a user must reach the list
  // of teams, not the sheet for a new one.
  if (status === 'empty' && !game.userEntriesCount) {
    const label = t('createPrefix') + gameKindLabel(t, type);
    return <ActionButton expanded label={label} onAction={() => promptEntriesAndJoin(game, 1)} />;
  }
  const isIn = game.userEntriesCount > 0;
  return <ActionButton expanded kind={isIn ? 'outlined' : 'filled'} label={labelOf(t, game)} onAction={onEnter} />;
}

function labelOf(t: AppText, { teamId, countryId, userEntriesCount }: EnteredGame) {
  if (countryId) return t('changeCountry');
  if (teamId) return t('changeFavouriteTeam');
  return t(userEntriesCount ? 'addRemove' : 'enter');
}
