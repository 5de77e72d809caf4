// The teams or lineups with which the creator enters the new game at once.
import type { Roster } from '../../data/reads';
import { ListStates } from '../../foundation/season/list-states';
import { openPeriodId, useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import { gameKindLabel, rosterLabel } from '../../l10n';
import { isUpcoming } from '../../shared/game-period-status';
import { BarButton } from '../../ui/kit/bar-button';
import { Icon } from '../../ui/kit/icon';
import { InfoBox } from '../../ui/kit/info-box';
import { ListRow } from '../../ui/kit/list-row';
import { showAppModal } from '../../ui/kit/overlays';
import { checkSeasonEntryLimit, RosterPreview } from '../game_entry';
import { showCreateRosterSheet } from '../picker';
import { showTeamPickingDisabled, slotCount, slotsWith } from '../team_hub';
import { useEditor } from './editor';
import styles from './entries-step.module.css';
import { entriesWord, useWords } from './words';

/**
 * Lets the user tick their own rosters to enter them into the game. `EntriesStep` turns the plan
 * into a query, and `ListStates` hands the rows to `Rosters`, which shows them with checkboxes. No
 * ticks are kept here: a press sends `toggleRoster` to the shared editor state, and the result
 * comes back as `plan.rosters`. A newly created roster is chosen in the same way as a pressed one,
 * so it also goes through the check of the season's entry limit.
 */
export function EntriesStep() {
  const words = useWords();
  const { t, format } = words;
  const season = useSeason();
  const scope = useSeasonScope();
  const { plan } = useEditor();
  const type = plan.type === 'league' ? 'team' : 'lineup';
  // A league is entered with teams of the season's open period, a contest with lineups for its
  // slate. Without either id the query gets no arguments.
  const gamePeriodId = type === 'team' ? season && openPeriodId(season) : plan.slate?.id;
  const rosters = useStore('rosters', scope && gamePeriodId ? { ...scope, type, gamePeriodId } : undefined);
  // Also used for the empty list below, so that a user without rosters still gets the row that
  // creates the first one.
  const rows = (ownRosters: readonly Roster[]) => <Rosters ownRosters={ownRosters} type={type} />;
  return (
    <section className={styles.entries}>
      <p className={styles.prompt}>
        {t('selectEntries', { entries: format.formatNoun(entriesWord(plan, words)) })}{' '}
        <b>{t('chosenOf', { count: plan.rosters.length, most: plan.entriesLimit })}</b>
      </p>
      <ListStates list={rosters} resetKey={plan.playedFor} empty={rows([])}>
        {rows}
      </ListStates>
    </section>
  );
}

interface RostersProps {
  ownRosters: readonly Roster[];
  type: 'team' | 'lineup';
}

/** The user's teams or lineups, and a row that creates the next one. */
function Rosters({ ownRosters, type }: RostersProps) {
  const { t, format } = useWords();
  const season = useSeason();
  const { plan, change } = useEditor();
  // `plan.rosters` has only those for the current `playedFor`. With a limit of 3, two lineups for
  // this slate and one for another, 2 < 3 leaves room.
  const hasRoom = plan.rosters.length < plan.entriesLimit;
  const count = slotCount(season);
  const { freeSlot } = slotsWith(ownRosters, count);

  const toggle = (roster: Roster) => {
    const { slot, externalId } = roster;
    // `planOf` filters by `playedFor`, so a lineup ticked for one slate drops out of the plan once
    // another slate is chosen.
    change({
      do: 'toggleRoster',
      roster: { slot, externalId, name: rosterLabel(t, roster), playedFor: plan.playedFor },
    });
  };
  /** Selects at once, since the user may press "Create" right after. Undone if the season allows no more entries. */
  const choose = async (roster: Roster) => {
    toggle(roster);
    if (season && !(await checkSeasonEntryLimit(season))) toggle(roster);
  };
  const isChosen = ({ slot }: Roster) => plan.rosters.some((roster) => roster.slot === slot);
  // A chosen roster can be pressed even at the limit, or it could no longer be taken out.
  const canPress = (roster: Roster) => isChosen(roster) || hasRoom;
  // Only adding needs the check of the season limit, so removing goes straight to `toggle`.
  const press = (roster: Roster) => (isChosen(roster) ? toggle(roster) : void choose(roster));
  const view = async (roster: Roster) => {
    const isToggled = await showAppModal<true>(
      (close) => (
        <RosterPreview
          roster={roster}
          isSelected={isChosen(roster)}
          canToggle={canPress(roster)}
          onToggle={() => close(true)}
        />
      ),
      { name: 'RosterModal' },
    );
    // The preview changes nothing itself. It closes with true, and the press then follows the same
    // path as one on the row.
    if (isToggled) press(roster);
  };
  const create = async (slot: number) => {
    if (season?.isRosterPickingDisabled) return showTeamPickingDisabled(t, season);
    // `plan.slate` is set only for a contest, so a team is created without a period.
    const created = await showCreateRosterSheet({ type, slot, period: plan.slate });
    // At the limit the new roster is still created, but not ticked.
    if (created && hasRoom) await choose(created);
  };

  // Once the slate is no longer upcoming, a notice replaces the row for creating, while existing
  // lineups stay in the list. That row also needs a free slot.
  return (
    <>
      {ownRosters.map((roster) => (
        <ListRow
          key={roster.slot}
          title={rosterLabel(t, roster)}
          subtitle={
            roster.remainingBudget < 0 ? undefined : `${t('budget')} ${format.formatPrice(roster.remainingBudget)}`
          }
          icon={isChosen(roster) ? 'checkboxOn' : 'checkboxOff'}
          selected={isChosen(roster)}
          enabled={canPress(roster)}
          onPress={() => press(roster)}
          trailing={
            <BarButton
              icon="overview"
              aria-label={t('viewPrefix') + rosterLabel(t, roster)}
              onPress={() => void view(roster)}
            />
          }
        />
      ))}
      {plan.slate && !isUpcoming(plan.slate) ? (
        <div className={styles.closed}>
          <InfoBox tone="warning">{t('onlyEarlierLineups')}</InfoBox>
        </div>
      ) : (
        freeSlot && (
          <ListRow
            icon="add"
            title={t('createItemCount', { item: gameKindLabel(t, type), current: freeSlot, total: count })}
            trailing={<Icon name="chevronRight" size={20} />}
            onPress={() => void create(freeSlot)}
          />
        )
      )}
    </>
  );
}
