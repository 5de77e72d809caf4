// `openEnterGameModal(game)` opens the sheet to choose the teams for a game. Resolves to what was saved; undefined if it was closed.
import { useRef, useState } from 'react';
import type { Roster } from '../../data/reads';
import { useLeaveGuard } from '../../foundation/navigation/leave-guard';
import { useRefreshAtDeadline } from '../../foundation/navigation/refresh-at-deadline';
import { useSeason } from '../../foundation/season/scope';
import { useModel, useStore } from '../../foundation/store/use-store';
import { gameKindLabel, useFormat, useText } from '../../l10n';
import { logEvent } from '../../platform/analytics';
import { rosterTypeOf } from '../../shared/games';
import { KitButton } from '../../ui/kit/kit-button';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { showAppModal } from '../../ui/kit/overlays';
import styles from './enter-game-sheet.module.css';
import { entryPeriodId, type GameToEnter } from './entry-rules';
import { GameEntriesSelection } from './game-entries-selection';
import { GameInfo } from './game-info';
import { GamePrizesRow, showGamePrizes } from './game-prizes';
import { RosterList } from './roster-list';
import { RosterPreview } from './roster-preview';
import { handleFinalFailure, type Outcome, saveEntries, showEntriesFailure } from './save-entries';
import { useEntryBlocker } from './use-entry-blocker';

/** `failedTeam` is a team whose entry has just failed. It is selected, for a retry. */
export const openEnterGameModal = (game: GameToEnter, failedTeam?: Roster) =>
  showAppModal<Outcome>((close) => <EnterGameSheet initialGame={game} failedTeam={failedTeam} onSaved={close} />, {
    name: 'enter_game',
  });

interface SheetProps {
  initialGame: GameToEnter;
  failedTeam?: Roster;
  /** Called without an outcome if a retry is pointless. */
  onSaved: (outcome?: Outcome) => void;
}

function EnterGameSheet({ initialGame, failedTeam, onSaved }: SheetProps) {
  const t = useText();
  const { formatNoun } = useFormat();
  const { competitionUuid, seasonUuid } = initialGame;
  const scope = { competitionUuid, seasonUuid };
  useStore('enteredGames', scope); // refetches the entries, which another phone may have changed
  // The given game is shown until the store has a model of it. From then on, changes in the store
  // reach the blocker, the limit and the entries.
  const { model: game = initialGame, refresh } = useModel('game', { ...scope, uid: initialGame.id });
  useRefreshAtDeadline(game.startGamePeriod?.startsAt?.getTime(), refresh);
  const blocker = useEntryBlocker(game);
  const type = rosterTypeOf(game);
  const season = useSeason();
  // Undefined until the season is known, and then no teams are requested below.
  const gamePeriodId = season && entryPeriodId(game, season);
  const rosters = useStore('rosters', gamePeriodId ? { ...scope, type, gamePeriodId } : undefined);
  const { selection, change, save } = useEntries(game, rosters.rows, onSaved, failedTeam);
  // A blocker locks only this derived copy, which the list and the preview use. The original
  // `selection` keeps its own `changesAllowed`, so false there still means that a save is running,
  // which is how the footer knows when to look busy.
  const usableSelection = blocker ? selection.setChangesAllowed(false) : selection;
  // Closing the preview keeps its slot, so the list still knows which team was viewed last.
  const [preview, setPreview] = useState<{ slot: number; isOpen: boolean }>();
  const isEnteredNow = game.userEntriesCount > 0;
  const [isEntered, setEntered] = useState(isEnteredNow);
  // Setting state while rendering makes React render again at once, and the condition is false by
  // then. If a first save raises the count from 0 to 2, the title stays "enter" until changes are
  // allowed again.
  if (isEntered !== isEnteredNow && selection.changesAllowed) setEntered(isEnteredNow); // the labels don't change during a save
  // Looked up again by slot on each render, so the preview shows the current data of the team. If
  // the team is no longer in the list, the sheet itself is shown.
  const roster = preview?.isOpen && rosters.rows.find(({ slot }) => slot === preview.slot);
  if (roster) {
    const close = () => setPreview({ slot: roster.slot, isOpen: false });
    const toggle = () => {
      // Toggles the latest selection rather than the one from this render. A toggle that isn't
      // allowed returns the same selection, and the preview closes either way.
      change((latest) => latest.toggle(roster));
      close();
    };
    return (
      <RosterPreview
        roster={roster}
        isSelected={selection.isSelected(roster.slot)}
        canToggle={usableSelection.canToggle(roster.slot)}
        onToggle={toggle}
        onBack={close}
      />
    );
  }

  // With a limit of one entry the instruction names a single team or lineup, otherwise several.
  const entries = formatNoun(game.entriesLimit < 2 ? gameKindLabel(t, type) : t(`${type}s`));
  return (
    <ModalPanel
      title={t(isEntered ? 'addRemove' : 'enter')}
      actions={<Counter game={game} selection={selection} />}
      width={434}
      height={720}
      padded={false}
      footer={
        <KitButton
          expanded
          label={t(isEntered ? 'saveEntries' : 'enter')}
          enabled={usableSelection.canSave || !selection.changesAllowed}
          busy={!selection.changesAllowed}
          onPress={() => void save()}
        />
      }
    >
      <GameInfo game={game} />
      {game.hasPrizes && <GamePrizesRow game={game} onPress={() => void showGamePrizes(game, false)} />}
      <p className={styles.instruction} role="status">
        {blocker ? t(blocker) : t(isEntered ? 'selectToChange' : 'selectToEnter', { entries })}
      </p>
      <RosterList
        game={game}
        gamePeriodId={gamePeriodId}
        rosters={rosters}
        selection={usableSelection}
        isOpen={!blocker}
        onChange={change}
        viewedSlot={preview?.slot}
        onOpen={({ slot }) => setPreview({ slot, isOpen: true })}
      />
    </ModalPanel>
  );
}

/**
 * Holds the selection and saves it. The state keeps what the user ticked, and each render rebases
 * it on the game's current entries, so entries that arrive from the store don't undo the user's
 * changes.
 */
function useEntries(
  game: GameToEnter,
  rosters: readonly Roster[],
  onSaved: SheetProps['onSaved'],
  failedTeam: Roster | undefined,
) {
  // `select` respects the limit: with a limit of 1 and a team already entered, the failed team
  // isn't selected.
  const [lastSelection, change] = useState(() => {
    const selection = GameEntriesSelection.of(game.entriesLimit, game.entries);
    return failedTeam ? selection.select(failedTeam) : selection;
  });
  const selection = lastSelection.rebase(game.entriesLimit, game.entries);
  // `rebase` returns the same object if neither the limit nor the entries changed. That ends the
  // cycle: the render after this update finds nothing to rebase. A new object each time would make
  // React render without end.
  if (selection !== lastSelection) change(selection);
  // A ref changes at once, whereas state waits for the next render. A second press before that
  // render is therefore stopped in `save`.
  const isSaving = useRef(false);
  const hasFailed = useRef(failedTeam !== undefined);
  // After a successful save `changesAllowed` stays false, so the guard's callback asks the ref,
  // which is already reset when `onSaved` closes the sheet.
  useLeaveGuard(!selection.changesAllowed, () => !isSaving.current);

  const save = async () => {
    if (isSaving.current) return;
    isSaving.current = true;
    change((latest) => latest.setChangesAllowed(false));
    // Only the differences are sent. With team 1 in the game and only team 2 ticked, team 2 enters
    // and slot 1 leaves.
    const changes = { enter: selection.rostersToJoin(rosters), leave: selection.slotsToLeave };
    const outcome = await saveEntries(game, { ...changes, isRetry: hasFailed.current });
    isSaving.current = false;
    const id = game.slug || game.id;
    // Logged before the failure is looked at, so that the teams that did enter or leave in a
    // partly failed save are counted too.
    if (outcome.entered.length) logEvent('join_game', { id, count: outcome.entered.length });
    if (outcome.left.length) logEvent('unjoin_game', { id, count: outcome.left.length });
    // Remembered for the next save, which is then marked as a retry. It starts as true if the
    // sheet was opened for a failed team.
    hasFailed.current = outcome.failure !== undefined;
    if (!outcome.failure) return onSaved(outcome);
    // For a failure that is handled as final, the sheet closes without an outcome. Any other
    // failure unlocks the selection and keeps the sheet open, with the user's ticks in place for
    // another try.
    if (handleFinalFailure(outcome.failure)) return onSaved();
    change((latest) => latest.setChangesAllowed(true));
    showEntriesFailure(outcome, rosters);
  };
  return { selection, change, save };
}

/** "1 + 2 - 1 / 3": the teams in the game, what is about to change, and how many there may be. */
function Counter({ game, selection }: { game: GameToEnter; selection: GameEntriesSelection }) {
  const { formatDecimal } = useFormat();
  const t = useText();
  // The first number comes from the game and these two from the selection. With 1 team entered, 2
  // added and 1 removed, the result would be 2 teams, within a limit of 3.
  const { addedCount, removedCount } = selection;
  return (
    <span className={styles.counter} title={t('myEntries')}>
      <b>{formatDecimal(game.userEntriesCount)}</b>
      {addedCount > 0 && <b data-change="added"> + {formatDecimal(addedCount)}</b>}
      {removedCount > 0 && <b data-change="removed"> - {formatDecimal(removedCount)}</b>} /{' '}
      {formatDecimal(game.entriesLimit)}
    </span>
  );
}
