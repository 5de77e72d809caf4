// The user's teams of a game period, one a slot, each leading to where it is picked or read. Free slots invite to a new team.
import { useCompetitionLook } from '../../foundation/competition-look';
import { entryEditor, goTo } from '../../foundation/destinations';
import { ListStates } from '../../foundation/list-states';
import { useSeason, useSeasonScope } from '../../foundation/scope';
import { useStore } from '../../foundation/use-store';
import { gameKindLabel, useFormat, useText } from '../../l10n';
import type { GamePeriod } from '../../models/game-period';
import { isUpcoming } from '../../shared/game-period-status';
import { rosterName } from '../../shared/rosters';
import { Icon } from '../../ui/kit/icon';
import { ListRow } from '../../ui/kit/list-row';
import { PlayerImage } from '../../ui/kit/player-image';
import { showTeamPickingDisabled } from '../team_hub';
import type { SavedTeam } from './saved-team';
import styles from './team-slots.module.css';

type Period = Pick<GamePeriod, 'id' | 'parentId' | 'state'>;

interface TeamSlotsProps {
  type: 'team' | 'lineup';
  /** Missing while it isn't known. */
  period: Period | undefined;
  /** Only those that play in this game, without free slots. */
  gameId?: string;
}

/**
 * Works in two ways. Without a gameId it goes through the season's slots and shows the free ones
 * as well; with one it shows just the teams that the store returns for that game.
 */
export function TeamSlots({ type, period, gameId }: TeamSlotsProps) {
  const scope = useSeasonScope();
  const season = useSeason();
  const gamePeriodId = period?.id;
  // Until both the scope and the period are known the store gets undefined in place of arguments,
  // so no half-filled request is made.
  const teams = useStore('rosters', scope && gamePeriodId ? { ...scope, type, gamePeriodId, gameId } : undefined);
  // Slots count from 1: a maxSlots of 3 gives 1, 2, 3. While the season is unknown there are none.
  const slots = gameId ? [] : Array.from({ length: season?.maxSlots ?? 0 }, (_, index) => index + 1);
  // Matches teams to slots by number, not by their order in the list. With slots 1 to 3 and one
  // team in slot 2, rows 1 and 3 get no team and become invitations.
  const rows = (known: readonly SavedTeam[]) =>
    (gameId ? known.map(({ slot }) => slot) : slots).map((slot) => (
      <SlotRow
        key={slot}
        type={type}
        slot={slot}
        period={period}
        team={known.find((team) => team.slot === slot)}
        count={slots.length}
      />
    ));
  // A user without teams should still see the free slots, so the empty state is made of the same
  // rows, built from an empty list. With no slots it is left to ListStates.
  return (
    <ListStates list={teams} about={gamePeriodId} empty={slots.length ? rows([]) : undefined}>
      {rows}
    </ListStates>
  );
}

interface SlotRowProps {
  type: 'team' | 'lineup';
  slot: number;
  period: Period | undefined;
  team: SavedTeam | undefined;
  /** How many slots there are. */
  count: number;
}

function SlotRow({ type, slot, period, team, count }: SlotRowProps) {
  const t = useText();
  const { formatPrice, formatPoints } = useFormat();
  const season = useSeason();
  // An unknown period counts as not begun.
  const hasBegun = period && !isUpcoming(period);
  const open = () => {
    // Disabled picking stops the press just while the period hasn't begun; a team of a running or
    // past period can still be opened for reading.
    if (season?.isRosterPickingDisabled && !hasBegun) return void showTeamPickingDisabled(t, season);
    // Spreading false adds nothing, so the create mode is set for a free slot and left out for an
    // existing team.
    return void goTo(entryEditor(type, slot, { period, ...(!team && { mode: 'create' }) }));
  };
  if (!team) {
    const item = gameKindLabel(t, type);
    return (
      <ListRow
        icon="add"
        title={t('createItemCount', { item, current: slot, total: count })}
        trailing={<Icon name="chevronRight" size={20} />}
        onPress={open}
      />
    );
  }
  return (
    <ListRow
      title={rosterName(team)}
      subtitle={
        hasBegun
          ? t('pointsWithUnit', { points: formatPoints(team.gameweekScore) })
          : `${t('budget')} ${formatPrice(team.remainingBudget)}`
      }
      trailing={<Faces team={team} />}
      onPress={open}
    />
  );
}

/** Who is in it, in small. */
function Faces({ team }: { team: SavedTeam }) {
  const isRider = useCompetitionLook().playerPlaceholder === 'rider';
  // Picks whose player isn't loaded are dropped before the cut to five. Picks of A, unknown and B
  // therefore show A and B without a gap.
  const players = team.pickedPlayers.flatMap(({ player }) => player ?? []);
  return (
    <span className={styles.faces} aria-hidden="true">
      {players.slice(0, 5).map((player) => (
        <PlayerImage key={player.id} player={player} isRider={isRider} width={28} />
      ))}
    </span>
  );
}
