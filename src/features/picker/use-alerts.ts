// Warns that a change has exceeded a limit, until the user chooses not to see that again. The change is kept.
import { useScreenStore } from '../../foundation/screen-state';
import { dialogMemory } from '../../foundation/settings';
import { useText } from '../../l10n';
import { showConfirmDialog } from '../../ui/kit/confirm-dialog';
import { initialBudget } from './saved-team';
import { type PickerAlert, teamPicker } from './team-picker';

export function useAlerts() {
  const t = useText();
  const picker = useScreenStore(teamPicker);
  return (alert: PickerAlert | undefined) => {
    if (!alert) return;
    const budget = initialBudget(picker.getState().task) / 100;
    const words =
      alert === 'budget-exceeded'
        ? { title: t('budgetExceeded'), message: t('budgetExceededMessage', { budget }) }
        : { title: t('kestrumExceeded'), message: t('kestrumExceededMessage') };
    void showConfirmDialog({
      ...words,
      confirmLabel: t('okDontShowAgain'),
      cancelLabel: t('close'),
      memory: dialogMemory(alert),
    });
  };
}
