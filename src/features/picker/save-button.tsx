// The picker's main button. While the team can't be saved, its label says why.
import type { Roster } from '../../data/reads';
import { useScreen } from '../../foundation/screen-state';
import { type AppText, gameKindLabel, useText } from '../../l10n';
import { KitButton } from '../../ui/kit/kit-button';
import { pickingDisabledTitle } from '../team_hub';
import { emptySlots } from './picks';
import styles from './save-button.module.css';
import { countSubstitutions } from './substitutions';
import { currentPicks, isBeingSaved, type TeamPickerController, teamPicker } from './team-picker';
import { useSaveTeam } from './use-save-team';

/** Why the team can't be saved as it is. */
function saveBlocker(t: AppText, state: TeamPickerController): string | undefined {
  const picks = currentPicks(state);
  const { season } = state.task;
  // Comes first because it holds whatever the team looks like, so no change to the picks could
  // lift it.
  if (season.isRosterPickingDisabled) return pickingDisabledTitle(t, season);
  const emptyCount = emptySlots(picks).length;
  // Goes before the empty places: a team with -100 left and two places to fill is told about the
  // money, not to pick more.
  if (picks.remaining < 0) return t('overBudget');
  if (emptyCount) return t('pickMore', { count: emptyCount });
  // Exactly 0 left can still be saved; only a team beyond the limit is blocked.
  return countSubstitutions(picks, state.rules).left < 0 ? t('tooManySubstitutions') : undefined;
}

export function SaveButton({ onSaved }: { onSaved?: (team: Roster | undefined) => void }) {
  const t = useText();
  const save = useSaveTeam(onSaved);
  const blocker = useScreen(teamPicker, (state) => saveBlocker(t, state));
  const isSaving = useScreen(teamPicker, isBeingSaved);
  // Undefined for a team that was saved before, so that the label falls through to the plain one.
  const createLabel = useScreen(teamPicker, ({ task }) =>
    task.saved ? undefined : `${t('createPrefix')}${gameKindLabel(t, task.type)}`,
  );
  // The label goes by urgency: a running save, then the blocker, then creating or saving.
  return (
    <KitButton
      size="custom"
      className={styles.save}
      expanded
      label={isSaving ? t('saving') : (blocker ?? createLabel ?? t('save'))}
      enabled={!blocker}
      busy={isSaving}
      onPress={() => void save()}
    />
  );
}
