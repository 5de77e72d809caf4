// A list to choose a player for the swap: the user's own players, or possible replacements.
import { useCallback, useEffect } from 'react';
import { entryEditor } from '../../foundation/navigation/destinations';
import { useQuery } from '../../foundation/navigation/navigation';
import { ScreenScope, useScreen, useScreenStore } from '../../foundation/screen-state';
import { useSport } from '../../foundation/season/sport';
import { useText } from '../../l10n';
import { playerName, playerShortName } from '../../shared/players';
import { KitButton } from '../../ui/kit/kit-button';
import { closeOverlaysOfPage, useCloseOverlay, useThisScreen } from '../../ui/kit/overlays';
import { EmptyState } from '../../ui/kit/states';
import { DestinationLink, PageLink } from '../../ui/shell/page-link';
import { PlayerSelector, playersListState, type ShownPlayer, showPlayerModal } from '../players';
import { hasPositionOfSwap, isCandidate, type QuickSwapPlayersListContentType } from './quick-swap-model';
import { quickSwap, useChosenPlayers, useSwapTeams } from './quick-swap-state';
import styles from './swap-list.module.css';

interface SwapListProps {
  content: QuickSwapPlayersListContentType;
  /** Called after a player was chosen. */
  onSelected?: () => void;
}

/**
 * The slot that a list fills: 0 for the player to replace, 1 for the replacement. `1 - index`
 * therefore gives the opposite slot.
 */
const playerIndexOf = (content: QuickSwapPlayersListContentType) => (content === 'ownPlayers' ? 0 : 1);

/**
 * Shows the general player selector, narrowed by `isOffered` and with a choose button in each row.
 * Each list has its own scope of `playersListState`, so two lists side by side don't share their
 * position. The swap itself is in the outer `quickSwap` scope, which both lists and the panel use.
 */
export function SwapList(props: SwapListProps) {
  const { content, onSelected } = props;
  const t = useText();
  const screen = useThisScreen();
  const teamsRef = useScreen(quickSwap, (state) => state.teamsRef);
  const players = useChosenPlayers();
  const teams = useSwapTeams(teamsRef).rows;
  // What is offered depends on the teams and on both chosen players, so the callback changes with
  // any of these. A choice in one list thereby filters the other anew.
  const isOffered = useCallback(
    (player: ShownPlayer) => isCandidate(content, { teams, players }, player),
    [content, teams, players],
  );
  const action = useCallback(
    (player: ShownPlayer) => <ChooseButton player={player} content={content} onSelected={onSelected} isInRow />,
    [content, onSelected],
  );
  // Only a lineup limits the selector to its period; for teams it gets none. The player modal
  // below gets the id for both types.
  const gamePeriodId = teamsRef.type === 'lineup' ? teamsRef.gamePeriodId : undefined;
  // The footer button goes without `isInRow`, which makes it close the player modal before it
  // changes the slot.
  const showPlayer = (player: ShownPlayer) =>
    showPlayerModal(player, {
      kind: teamsRef.type,
      gamePeriodId: teamsRef.gamePeriodId,
      screen,
      footer: <ChooseButton player={player} content={content} onSelected={onSelected} />,
    });
  return (
    <ScreenScope of={playersListState}>
      <FollowPosition />
      {players[1 - playerIndexOf(content)] && <p className={styles.note}>{t('onlyWithinSwapBudget')}</p>}
      <PlayerSelector
        action={action}
        onPress={(player) => void showPlayer(player)}
        gamePeriodId={gamePeriodId}
        isOffered={isOffered}
        isNarrow
        empty={content === 'ownPlayers' && players[1] && <TooExpensive player={players[1]} />}
      />
    </ScreenScope>
  );
}

/** A replacement who costs more than each of the user's players can only be added by picking a team that has money left. */
function TooExpensive({ player }: { player: ShownPlayer }) {
  const t = useText();
  const query = useQuery();
  const teamsRef = useScreen(quickSwap, (state) => state.teamsRef);
  // Separates the first team from the rest to choose the action. With two or more teams, the link
  // leads to the page that lists them; with exactly one, straight to its editor; with none, there
  // is no button.
  const [team, ...others] = useSwapTeams(teamsRef).rows;
  const { type } = teamsRef;
  const action = others.length ? (
    <KitButton
      label={t(`${type}s`)}
      link={<PageLink to={`${type}s`} target={{ query }} onClick={closeOverlaysOfPage} />} // overlays would cover the other page
    />
  ) : (
    team && (
      <KitButton
        label={t(type === 'team' ? 'editTeam' : 'editLineup')}
        link={<DestinationLink to={entryEditor(type, team.slot, { period: team.gamePeriod ?? undefined })} />}
      />
    )
  );
  return (
    <EmptyState
      title={t('swapNobodyDearEnough')}
      message={t('swapCostsNothing', { into: playerName(player) })}
      action={action}
    />
  );
}

/** Once a player is chosen, the list shows his position. */
function FollowPosition() {
  // Must be rendered inside the list's own scope, since it sets the position there but reads the
  // players from the swap around it.
  const { setPitchPosition } = useScreenStore(playersListState).getState();
  // The player to replace comes first; the replacement's position counts only while slot 0 is
  // empty. With both empty this is undefined, which is passed on as well.
  const positionId = useScreen(quickSwap, ({ players: [out, into] }) => (out ?? into)?.positionId);
  // Runs on mount and when the position id changes, not on each render, so other updates don't set
  // the list's position again.
  useEffect(() => setPitchPosition(positionId), [positionId, setPitchPosition]);
  return null;
}

/**
 * A toggle for one player and one slot, used in the rows and in the player modal. Pressing it for
 * the player already in the slot empties the slot; for another player it replaces the present one.
 */
function ChooseButton({
  player,
  content,
  onSelected,
  isInRow,
}: SwapListProps & { player: ShownPlayer; isInRow?: boolean }) {
  const t = useText();
  const sport = useSport();
  const close = useCloseOverlay();
  const { setSlot } = useScreenStore(quickSwap).getState();
  // Compares ids, not objects: the same player may come from a newer fetch than the one kept in
  // the slot.
  const isChosen = useScreen(quickSwap, ({ players }) => players[playerIndexOf(content)]?.id === player.id);
  // Locked during a save, so that the players can't change under the teams being written.
  const isEnabled = useScreen(quickSwap, ({ players, isSaving }) => !isSaving && hasPositionOfSwap(players, player));
  const prefix = t(isChosen ? 'removePrefix' : 'swapPrefix');
  // From the player modal, that modal is closed first, then the slot is set, and last `onSelected`
  // closes the list if it is a modal too. A removal skips the last step and leaves the list open.
  const choose = () => {
    if (!isInRow) close?.();
    setSlot(playerIndexOf(content), isChosen ? null : player);
    if (!isChosen) onSelected?.();
  };
  // A row has room for an icon only, so the player's name goes into the accessible label.
  if (isInRow) {
    return (
      <KitButton
        kind="text"
        variant="dark"
        icon={isChosen ? 'close' : 'swap'}
        enabled={isEnabled}
        aria-label={`${prefix}${playerShortName(player)}`}
        onPress={choose}
      />
    );
  }
  const position = player.pitchPosition ? sport.positionLabel(player.pitchPosition) : t('player');
  return (
    <KitButton
      expanded
      variant={isChosen ? 'light' : 'accent'}
      label={`${prefix}${position}`}
      aria-label={`${prefix}${position}: ${playerName(player)}`}
      enabled={isEnabled}
      onPress={choose}
    />
  );
}
