// `openEnterGameModal(game)` opens the sheet in which a user chooses the teams for a game. Resolves to what was saved, or to undefined
// if the sheet was closed.
import { useRef, useState } from 'react';
import type { Roster } from '../../data/reads';
import { useLeaveGuard } from '../../foundation/leave-guard';
import { useRefreshAtDeadline } from '../../foundation/refresh-at-deadline';
import { useSeason } from '../../foundation/scope';
import { useModel, useStore } from '../../foundation/use-store';
import { gameKindLabel, useFormat, useText } from '../../l10n';
import { logEvent } from '../../platform/analytics';
import { rosterTypeOf } from '../../shared/games';
import { KitButton } from '../../ui/kit/kit-button';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { showAppModal } from '../../ui/kit/overlays';
import styles from './enter-game-sheet.module.css';
import { GameEntriesSelection } from './game-entries-selection';
import { GameInfo } from './game-info';
import { GamePrizesRow, showGamePrizes } from './game-prizes';
import { RosterList } from './roster-list';
import { RosterPreview } from './roster-preview';
import {
  type EnteredGame,
  entryPeriodId,
  handleFinalFailure,
  type Outcome,
  saveEntries,
  showEntriesFailure,
} from './save-entries';
import { useEntryBlocker } from './use-entry-blocker';

/** `failed` is a team whose entry has just failed. It is selected, for a retry. */
export const openEnterGameModal = (game: EnteredGame, failed?: Roster) =>
  showAppModal<Outcome>((close) => <EnterGameSheet opened={game} failed={failed} onSaved={close} />, {
    name: 'enter_game',
  });

interface SheetProps {
  opened: EnteredGame;
  failed?: Roster;
  /** Called without an outcome if a retry is pointless. */
  onSaved: (outcome?: Outcome) => void;
}

function EnterGameSheet({ opened, failed, onSaved }: SheetProps) {
  const t = useText();
  const { formatNoun } = useFormat();
  const { competitionUuid, seasonUuid } = opened;
  const scope = { competitionUuid, seasonUuid };
  useStore('enteredGames', scope); // another phone may have changed them
  const { model: game = opened, refresh } = useModel('game', { ...scope, uid: opened.id });
  useRefreshAtDeadline(game.startGamePeriod?.startsAt?.getTime(), refresh);
  const blocker = useEntryBlocker(game);
  const type = rosterTypeOf(game);
  const season = useSeason();
  const gamePeriodId = season && entryPeriodId(game, season);
  const rosters = useStore('rosters', gamePeriodId ? { ...scope, type, gamePeriodId } : undefined);
  const { selection, change, save } = useEntries(game, rosters.rows, onSaved, failed);
  const offered = blocker ? selection.setChangesAllowed(false) : selection;
  const [viewed, view] = useState<{ slot: number; isOpen: boolean }>();
  const isInNow = game.userEntriesCount > 0;
  const [isIn, setIn] = useState(isInNow);
  if (isIn !== isInNow && selection.changesAllowed) setIn(isInNow); // the labels don't change during a save
  const roster = viewed?.isOpen && rosters.rows.find(({ slot }) => slot === viewed.slot);
  if (roster) {
    const close = () => view({ slot: roster.slot, isOpen: false });
    const toggle = () => {
      change((latest) => latest.toggle(roster));
      close();
    };
    return (
      <RosterPreview
        roster={roster}
        isSelected={selection.isSelected(roster.slot)}
        canToggle={offered.canToggle(roster.slot)}
        onToggle={toggle}
        onBack={close}
      />
    );
  }

  const entries = formatNoun(
    game.entriesLimit < 2 ? gameKindLabel(t, type) : t(type === 'lineup' ? 'lineups' : 'teams'),
  );
  return (
    <ModalPanel
      title={t(isIn ? 'addRemove' : 'enter')}
      actions={<Counter game={game} selection={selection} />}
      width={434}
      height={720}
      padded={false}
      footer={
        <KitButton
          expanded
          label={t(isIn ? 'saveEntries' : 'enter')}
          enabled={offered.canSave || !selection.changesAllowed}
          busy={!selection.changesAllowed}
          onPress={() => void save()}
        />
      }
    >
      <GameInfo game={game} />
      {game.hasPrizes && <GamePrizesRow game={game} onPress={() => void showGamePrizes(game, false)} />}
      <p className={styles.instruction} role="status">
        {blocker ? t(blocker) : t(isIn ? 'selectToChange' : 'selectToEnter', { entries })}
      </p>
      <RosterList
        game={game}
        gamePeriodId={gamePeriodId}
        rosters={rosters}
        selection={offered}
        isOpen={!blocker}
        onChange={change}
        viewedSlot={viewed?.slot}
        onOpen={({ slot }) => view({ slot, isOpen: true })}
      />
    </ModalPanel>
  );
}

function useEntries(
  game: EnteredGame,
  rosters: readonly Roster[],
  onSaved: SheetProps['onSaved'],
  failed: Roster | undefined,
) {
  const [known, change] = useState(() => {
    const selection = GameEntriesSelection.of(game.entriesLimit, game.entries);
    return failed ? selection.select(failed) : selection;
  });
  const selection = known.follow(game.entriesLimit, game.entries);
  if (selection !== known) change(selection);
  const isSaving = useRef(false);
  const hasFailed = useRef(failed !== undefined);
  useLeaveGuard(!selection.changesAllowed, () => !isSaving.current);

  const save = async () => {
    if (isSaving.current) return;
    isSaving.current = true;
    change((latest) => latest.setChangesAllowed(false));
    const wanted = { enter: selection.rostersToJoin(rosters), leave: selection.slotsToLeave };
    const outcome = await saveEntries(game, { ...wanted, isRetry: hasFailed.current });
    isSaving.current = false;
    const id = game.slug || game.id;
    if (outcome.entered.length) logEvent('join_game', { id, count: outcome.entered.length });
    if (outcome.left.length) logEvent('unjoin_game', { id, count: outcome.left.length });
    hasFailed.current = outcome.failure !== undefined;
    if (!outcome.failure) return onSaved(outcome);
    if (handleFinalFailure(outcome.failure)) return onSaved();
    change((latest) => latest.setChangesAllowed(true));
    showEntriesFailure(outcome, rosters);
  };
  return { selection, change, save };
}

/** "1 + 2 - 1 / 3": the teams in the game, what is about to change, and how many there may be. */
function Counter({ game, selection }: { game: EnteredGame; selection: GameEntriesSelection }) {
  const { formatDecimal } = useFormat();
  const t = useText();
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
