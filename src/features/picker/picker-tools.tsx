// The buttons for the whole team: undo and redo, autofill, clear.
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { type AppTextKey, useText } from '../../l10n';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import type { IconName } from '../../ui/kit/icon';
import { KitButton } from '../../ui/kit/kit-button';
import styles from './picker-tools.module.css';
import { hasPicks, isComplete } from './picks';
import { currentPicks, type TeamPickerController, teamPicker } from './team-picker';
import { useAutofill } from './use-autofill';
import { usePickerLog } from './use-picker-log';
import { usePlayerSelector } from './use-player-selector';

/**
 * One button of the history. `action` serves twice: as the name of the method called on the picker
 * and as the key of the button's accessible label. A new step therefore needs both.
 */
interface Step {
  action: 'undoAll' | 'undo' | 'redo';
  icon: IconName;
  isPossible: (picker: TeamPickerController) => boolean;
}

const canUndo = ({ history }: TeamPickerController) => history.past.length > 0;
const canRedo = ({ history }: TeamPickerController) => history.future.length > 0;

/**
 * The order matters: below 400 px the first entry is cut off to save room, so `undoAll` has to
 * stay in front. Undo and redo are shown at any width.
 */
const steps: readonly Step[] = [
  { action: 'undoAll', icon: 'undoAll', isPossible: canUndo },
  { action: 'undo', icon: 'undo', isPossible: canUndo },
  { action: 'redo', icon: 'redo', isPossible: canRedo },
];

interface PickerToolsProps {
  /** Moves the focus on from a button that its own press has disabled. */
  onDone: () => void;
}

export function PickerTools({ onDone }: PickerToolsProps) {
  const t = useText();
  const picker = useScreenStore(teamPicker);
  const log = usePickerLog();
  const autofill = useAutofill();
  const openSelector = usePlayerSelector();
  const width = useBreakpoint();
  const isListOpen = useScreen(teamPicker, (state) => state.isPlayerSelectorVisible);
  const isSaving = useScreen(teamPicker, (state) => state.isSaving);
  // A full team leaves nothing to fill, so autofill is disabled, and it doesn't look busy during a
  // save either.
  const isFull = useScreen(teamPicker, (state) => isComplete(currentPicks(state)));
  const isStarted = useScreen(teamPicker, (state) => hasPicks(currentPicks(state)));
  // The buttons keep their `aria-label` in both cases, so they still have a name when only the
  // icon is left.
  const hasLabels = width >= 992 || !isListOpen; // below 992 px, an open list leaves room only for the icons
  // Filling the last place disables the button that was just pressed, and the focus would be stuck
  // there. It moves on only if the focused element is disabled once the autofill has ended. If
  // places remain empty, or the user has gone elsewhere meanwhile, the focus stays.
  const fill = async () => {
    await autofill();
    if (document.activeElement?.matches('[data-disabled]')) onDone();
  };
  // Moves the focus on without a check, since an emptied team disables this button.
  const clear = () => {
    log('clear_all');
    picker.getState().clear();
    onDone();
  };
  return (
    <div className={styles.tools}>
      {steps.slice(width < 400 ? 1 : 0).map((step) => (
        <StepButton key={step.action} {...step} />
      ))}
      <span className={styles.spacer} />
      {width < 992 && (
        <KitButton
          {...tool}
          square={width < 768 ? 36 : undefined}
          icon="pickPlayer"
          aria-label={t('players')}
          selected={isListOpen}
          enabled={!isSaving}
          onPress={() => void openSelector(null)}
        />
      )}
      <KitButton
        {...tool}
        icon="autofill"
        label={hasLabels ? t('autofill') : undefined}
        aria-label={t('autofill')}
        enabled={!isFull}
        busy={isSaving && !isFull}
        onPress={() => void fill()}
      />
      <KitButton
        {...tool}
        icon="clear"
        label={hasLabels ? t('clearAll') : undefined}
        aria-label={t('clearAll')}
        enabled={!isSaving && isStarted}
        onPress={clear}
      />
    </div>
  );
}

/**
 * Shared look of the buttons beside the history steps. `as const` keeps the literal types, so that
 * the values fit the button's props when spread.
 */
const tool = { kind: 'text', variant: 'dark', size: 'sm', iconSize: 20 } as const;

function StepButton({ action, icon, isPossible }: Step) {
  const t = useText();
  const picker = useScreenStore(teamPicker);
  // Each step follows the history by itself, and all are blocked during a save so that the picks
  // can't change under it.
  const enabled = useScreen(teamPicker, (state) => !state.isSaving && isPossible(state));
  return (
    <KitButton
      kind="text"
      variant="dark"
      square={36}
      icon={icon}
      iconSize={20}
      aria-label={t(action satisfies AppTextKey)}
      enabled={enabled}
      onPress={() => picker.getState()[action]()}
    />
  );
}
