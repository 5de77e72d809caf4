// Navigation through the steps: the next one, what the current one lacks, and what the main button does.
import { useStepBack } from '../../foundation/back';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { useThisScreen } from '../../ui/kit/overlays';
import type { StepId } from './draft';
import { useEditor } from './editor';
import { missingIn } from './plan';
import { adjacentStep } from './steps';
import { showSummary } from './summary-sheet';
import { useSaveGame } from './use-save-game';
import { useWords } from './words';

export function useWizard() {
  const { t } = useWords();
  const screen = useThisScreen();
  const isWide = useBreakpoint() >= 768;
  const { draft, plan, isSaving, change } = useEditor();
  const save = useSaveGame();
  const before = adjacentStep(plan, draft.step, -1);
  const after = adjacentStep(plan, draft.step, 1);
  const missing = missingIn(plan, draft.step);
  const canGoOn = !missing && !isSaving;

  const open = (step: StepId | undefined) => step && change({ do: 'open', step });
  useStepBack(plan.isNew && before && !isSaving ? () => open(before) : undefined);

  const review = async () => {
    if (await showSummary(screen, true)) await save();
  };
  const finish = plan.isNew && !isWide ? review : save;
  const hasNext = plan.isNew && after !== undefined;
  const finishing = plan.isNew ? t(isWide ? 'create' : 'reviewAndCreate') : t('save');
  const saving = t(plan.isNew ? 'creatingGame' : 'savingGame');
  return {
    isWide,
    /** What the current step still lacks. */
    missing,
    isSaving,
    goOn: canGoOn && after ? () => open(after) : undefined,
    goBack: () => open(before),
    showSummary: () => void showSummary(screen, false),
    /** Of the main button. */
    label: isSaving ? saving : hasNext ? t('next') : finishing,
    press: () => {
      if (canGoOn) void (hasNext ? open(after) : finish());
    },
  };
}

export type WizardControl = ReturnType<typeof useWizard>;
