// Navigation through the steps: the next one, what the current one lacks, and what the main button does.
import { useStepBack } from '../../foundation/navigation/back';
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
  const previousStep = adjacentStep(plan, draft.step, -1);
  const nextStep = adjacentStep(plan, draft.step, 1);
  const missing = missingIn(plan, draft.step);
  const canGoOn = !missing && !isSaving;

  // An undefined step makes this do nothing, so callers may pass a neighbour that doesn't exist,
  // as at either end of the plan.
  const open = (step: StepId | undefined) => step && change({ do: 'open', step });
  // Back is tied to the previous step only while a new game is being made, a step precedes this
  // one and no save is running. Otherwise the hook gets undefined.
  useStepBack(plan.isNew && previousStep && !isSaving ? () => open(previousStep) : undefined);

  const review = async () => {
    if (await showSummary(screen, true)) await save();
  };
  // A new game on a phone goes through the summary sheet, and is saved only if that resolves to a
  // truthy value. A wide screen and an existing game save directly.
  const finish = plan.isNew && !isWide ? review : save;
  const hasNext = plan.isNew && nextStep !== undefined;
  const finishLabel = plan.isNew ? t(isWide ? 'create' : 'reviewAndCreate') : t('save');
  const savingLabel = t(plan.isNew ? 'creatingGame' : 'savingGame');
  return {
    isWide,
    /** What the current step still lacks. */
    missing,
    isSaving,
    goOn: canGoOn && nextStep ? () => open(nextStep) : undefined,
    goBack: () => open(previousStep),
    showSummary: () => void showSummary(screen, false),
    mainButtonLabel: isSaving ? savingLabel : hasNext ? t('next') : finishLabel,
    pressMainButton: () => {
      // The check is repeated here because the step page also submits through this function,
      // without passing the button's enabled state.
      if (canGoOn) void (hasNext ? open(nextStep) : finish());
    },
  };
}

export type WizardControl = ReturnType<typeof useWizard>;
