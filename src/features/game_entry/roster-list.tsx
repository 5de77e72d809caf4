// The user's teams to choose from, by slot. The first free slot offers to make a new team, which is then chosen.
import type { Dispatch, SetStateAction } from 'react';
import type { Roster } from '../../data/reads';
import { useBoosterTime } from '../../foundation/season/booster-time';
import { ListStates } from '../../foundation/season/list-states';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { type StoreList, useStore } from '../../foundation/store/use-store';
import { gameKindLabel, rosterLabel, useFormat, useText } from '../../l10n';
import { isBoosterLeft, optionalBoosterKinds } from '../../shared/boosters';
import { rosterTypeOf } from '../../shared/games';
import { BarButton } from '../../ui/kit/bar-button';
import { BoosterBadge } from '../../ui/kit/booster-badge';
import { Icon } from '../../ui/kit/icon';
import { ListRow } from '../../ui/kit/list-row';
import { showCreateRosterSheet } from '../picker';
import { RosterSlotBadge, slotCount, slotsWith } from '../team_hub';
import { canMakeRoster, contestPeriod, type GameToEnter } from './entry-rules';
import type { GameEntriesSelection } from './game-entries-selection';
import styles from './roster-list.module.css';

interface SelectionProps {
  selection: GameEntriesSelection;
  /**
   * Takes a function of the latest selection, as a React state setter does. The rows use that
   * form, so a change never builds on a selection from an earlier render.
   */
  onChange: Dispatch<SetStateAction<GameEntriesSelection>>;
}

interface RosterListProps extends SelectionProps {
  game: GameToEnter;
  /**
   * Goes to `ListStates` as its reset key, so another period counts as another list.
   */
  gamePeriodId: string | undefined;
  rosters: StoreList<Roster>;
  /** The game takes the user's entries. */
  isOpen: boolean;
  /** The team that was viewed last: its row gets the focus. */
  viewedSlot: number | undefined;
  onOpen: (roster: Roster) => void;
}

export function RosterList({
  game,
  gamePeriodId,
  rosters,
  isOpen,
  viewedSlot,
  onOpen,
  ...selectionProps
}: RosterListProps) {
  const season = useSeason();
  const type = rosterTypeOf(game);
  const canMake = canMakeRoster(game, season);
  // Builds the rows for a given set of teams. `ListStates` calls it with the loaded ones, and the
  // empty state uses it with none, so that a user without teams still sees entries that lack a
  // team, and the slots to fill.
  const rows = (loadedRosters: readonly Roster[]) => {
    const hasRoster = (slot: number) => loadedRosters.some((roster) => roster.slot === slot);
    // With teams in slots 1 and 2 and entries in 2 and 3, only the entry in 3 is left here. It
    // then counts as taken below, so no new team is offered for slot 3.
    const entriesWithoutTeam = game.entries.filter(({ slot }) => !hasRoster(slot));
    // An entry keeps its slot, also without a team.
    const { slots, freeSlot } = slotsWith([...loadedRosters, ...entriesWithoutTeam], slotCount(season));
    const freeSlots = slots.filter(({ team }) => !team);
    // The slot can serve as the key across the whole array because a slot falls into one group
    // only: a team, an entry without one, or free. Of the free slots, just the first can be
    // pressed, and only while a team can still be made and the selection has room.
    return [
      ...loadedRosters.map((roster) => (
        <RosterRow
          key={roster.slot}
          roster={roster}
          isViewed={roster.slot === viewedSlot}
          onOpen={onOpen}
          {...selectionProps}
        />
      )),
      ...entriesWithoutTeam.map(({ slot }) => <EntryRow key={slot} type={type} slot={slot} {...selectionProps} />),
      ...freeSlots.map(({ slot }) => (
        <CreateRow
          key={slot}
          type={type}
          slot={slot}
          period={contestPeriod(game)}
          enabled={canMake && slot === freeSlot && selectionProps.selection.canSelectMore}
          isLate={isOpen && slot === freeSlot && !canMake && contestPeriod(game) !== undefined}
          onChange={selectionProps.onChange}
        />
      )),
    ];
  };
  return (
    <ListStates list={rosters} resetKey={gamePeriodId} empty={rows([])}>
      {rows}
    </ListStates>
  );
}

interface RosterRowProps extends SelectionProps {
  roster: Roster;
  isViewed: boolean;
  onOpen: (roster: Roster) => void;
}

/** Runs once, when the row is rendered. */
const focusButton = (row: HTMLElement | null) => row?.querySelector('button')?.focus();

/**
 * A press on the row toggles the team, while the button at its end opens it. `focusButton` sits
 * outside the component so that it stays the same function: React calls a new ref callback after
 * each render, which would pull the focus back to this row every time.
 */
function RosterRow({ roster, isViewed, selection, onChange, onOpen }: RosterRowProps) {
  const t = useText();
  const { formatPoints } = useFormat();
  const isSelected = selection.isSelected(roster.slot);
  // Limits the toggling only. The view button follows `changesAllowed` instead, so a team that
  // can't be selected can still be looked at.
  const canToggle = selection.canToggle(roster.slot);
  const name = rosterLabel(t, roster);
  return (
    <ListRow
      leading={<RosterSlotBadge type={roster.type} slot={roster.slot} />}
      title={name}
      subtitle={
        <span className={styles.facts}>
          {t('totalPoints')} <b>{formatPoints(roster.slotInfo?.overallScore ?? 0)}</b>
          {roster.type === 'team' && <RemainingBoosters {...roster} />}
        </span>
      }
      selected={isSelected}
      enabled={canToggle}
      onPress={() => onChange((latest) => latest.toggle(roster))}
      trailing={
        <>
          <span ref={isViewed ? focusButton : undefined}>
            <BarButton
              icon="overview"
              aria-label={t('viewPrefix') + name}
              enabled={selection.changesAllowed}
              onPress={() => onOpen(roster)}
            />
          </span>
          <ToggleMark slot={roster.slot} selection={selection} />
        </>
      }
    />
  );
}

/** The icon for what a press on the row does. */
function ToggleMark({ slot, selection }: { slot: number; selection: GameEntriesSelection }) {
  // The attributes below use `|| undefined` because React leaves out an undefined one, but writes
  // `data-selected="false"` for false, which a plain `[data-selected]` selector would still match.
  const isSelected = selection.isSelected(slot);
  return (
    <span
      className={styles.mark}
      data-selected={isSelected || undefined}
      data-disabled={!selection.canToggle(slot) || undefined}
    >
      <Icon name={isSelected ? 'close' : 'add'} size={18} />
    </span>
  );
}

interface EntryRowProps extends SelectionProps {
  type: 'team' | 'lineup';
  slot: number;
}

/** An entry without a team: the game's creator has moved it to another day, or changed its type. */
function EntryRow({ type, slot, selection, onChange }: EntryRowProps) {
  // There is no roster to take a name from, so the title is made of the game's type and the slot.
  // For the same reason the toggle gets a bare `{ slot }`, and the row has no button to view the
  // team.
  const t = useText();
  return (
    <ListRow
      leading={<RosterSlotBadge type={type} slot={slot} />}
      title={`${gameKindLabel(t, type)} ${slot}`}
      subtitle={t('notMadeYet')}
      selected={selection.isSelected(slot)}
      enabled={selection.canToggle(slot)}
      onPress={() => onChange((latest) => latest.toggle({ slot }))}
      trailing={<ToggleMark slot={slot} selection={selection} />}
    />
  );
}

/** How many optional boosters the team still has for its game period. */
function RemainingBoosters({ slot, gamePeriodId }: Pick<Roster, 'slot' | 'gamePeriodId'>) {
  const scope = useSeasonScope();
  const sport = useSport();
  const time = useBoosterTime(gamePeriodId);
  // The boosters are read for this slot, and `time`, which comes from the team's game period, then
  // decides which of them are left.
  const { rows } = useStore('boosters', scope && { ...scope, slot });
  const remaining = rows.filter((booster) => isBoosterLeft(booster, time));
  // Goes through the fixed list of kinds and not through the rows, so a kind that is used up keeps
  // its place. Two left of one kind and none of another show as an active badge with 2 and an
  // inactive one with 0.
  return optionalBoosterKinds.map((kind) => {
    const count = remaining.filter(({ type }) => type === kind).length;
    return (
      <span key={kind}>
        <BoosterBadge kind={kind} sport={sport} isActive={count > 0} /> <b>{count}</b>
      </span>
    );
  });
}

interface CreateRowProps extends Pick<SelectionProps, 'onChange'> {
  type: 'team' | 'lineup';
  slot: number;
  period: ReturnType<typeof contestPeriod>;
  enabled: boolean;
  /** The day has started, so that new lineups can't enter, as the row says. */
  isLate: boolean;
}

function CreateRow({ type, slot, period, enabled, isLate, onChange }: CreateRowProps) {
  const t = useText();
  // The sheet can stay open for a while, so its result is applied to the latest selection. The new
  // team is selected and not toggled, since it has to end up chosen. If the sheet is closed
  // without a team, the selection stays as it was.
  const create = async () => {
    const roster = await showCreateRosterSheet({ type, slot, period });
    if (roster) onChange((latest) => latest.select(roster));
  };
  return (
    <ListRow
      icon="add"
      title={`${t('createPrefix')}${gameKindLabel(t, type)} ${slot}`}
      subtitle={isLate && t('onlyEarlierLineups')}
      enabled={enabled}
      onPress={() => void create()}
    />
  );
}
