// The boosters of the team, each with its player or state. A tap opens the booster's sheet.
import { useScreen } from '../../foundation/screen-state';
import { useSport } from '../../foundation/season/sport';
import { type AppText, useText } from '../../l10n';
import { isMultiplier } from '../../shared/boosters';
import { playerShortName } from '../../shared/players';
import { BoosterBadge } from '../../ui/kit/booster-badge';
import { Skeleton } from '../../ui/kit/skeleton';
import styles from './boosters-row.module.css';
import { isInUse, isPlayable, type PickerBooster, usePickerBoosters } from './picker-boosters';
import { slotOf } from './picks';
import { currentPicks, type TeamPickerController, teamPicker } from './team-picker';
import { useBoosterSheet } from './use-booster-sheet';

/**
 * Three placeholders stand in for the chips while the boosters load. With no boosters or a failed
 * read the row returns null, so not even an empty container is left on the page.
 */
export function BoostersRow() {
  const { rows, status } = usePickerBoosters();
  if (status === 'empty' || status === 'error') return null;
  return (
    <div className={styles.row}>
      {status === 'loading'
        ? [0, 1, 2].map((index) => <Skeleton key={index} width={100} height={44} />)
        : rows.map((booster) => <BoosterChip key={booster.id} booster={booster} />)}
    </div>
  );
}

/** The player who is boosted, or else the state of the booster. */
function detailOf(t: AppText, booster: PickerBooster, state: TeamPickerController): string {
  const picks = currentPicks(state);
  // Only a multiplier can name a boosted player. For another kind `boost` is null, no player is
  // looked up by it, and the text falls through to the states below.
  const boost = isMultiplier(booster) ? picks[booster.type] : null;
  const player = slotOf(picks, boost?.playerId)?.player;
  if (player) return player.lastName ?? playerShortName(player);
  // Comes before the check for use, so a turbo without a player found in the picks asks for one
  // and never reads as active or as a count.
  if (booster.type === 'turbo') return t('choosePlayer');
  if (isInUse(booster, state)) return t('active');
  // One row is one booster, so the count can only be 1 or 0.
  return t('leftCount', { count: isPlayable(booster, state) ? 1 : 0 });
}

function BoosterChip({ booster }: { booster: PickerBooster }) {
  const t = useText();
  const sport = useSport();
  const open = useBoosterSheet();
  // Affects only the look of the badge. The button stays enabled for a booster that can't be
  // played, so its sheet can still be opened; only saving disables it.
  const isActive = useScreen(teamPicker, (state) => isPlayable(booster, state));
  // Passed on as `isUsed || undefined`, because React would write false as data-used="false", and
  // a style for `[data-used]` would match that too.
  const isUsed = useScreen(teamPicker, (state) => isInUse(booster, state));
  const isSaving = useScreen(teamPicker, (state) => state.isSaving);
  const detail = useScreen(teamPicker, (state) => detailOf(t, booster, state));
  return (
    <button
      type="button"
      className={styles.chip}
      data-used={isUsed || undefined}
      disabled={isSaving}
      onClick={() => void open(booster)}
    >
      <BoosterBadge kind={booster.type} sport={sport} size={24} isActive={isActive} />
      <span className={styles.words}>
        <span className={styles.name}>{sport.boosterName(booster.type)}</span>
        <span className={styles.detail}>{detail}</span>
      </span>
    </button>
  );
}
