// The wizard shows one step at a time. All of them stand beside it on a wide screen, and in a sheet on a phone.

import { useStepBack } from '../../foundation/step-back';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { KitButton } from '../../ui/kit/kit-button';
import { useThisScreen } from '../../ui/kit/overlays';
import { type GameDraft, missingIn } from './draft';
import { useEditor } from './editor';
import { StepDots } from './step-dots';
import { StepPage } from './step-page';
import { stepBeside } from './steps';
import { StepsPanel } from './steps-panel';
import { showSummary } from './summary-sheet';
import { useUnsavedDraft } from './unsaved-draft';
import { useSaveGame } from './use-save-game';
import styles from './wizard.module.css';
import { missingText, useWords } from './words';

interface WizardProps {
  /** Which game of which season it is. */
  about: string;
  /** The draft before anything was changed. */
  opening: GameDraft;
}

export function Wizard({ about, opening }: WizardProps) {
  const words = useWords();
  const { t } = words;
  const screen = useThisScreen();
  const isWide = useBreakpoint() >= 768;
  const { draft, plan, isSaving, change } = useEditor();
  const save = useSaveGame();
  useUnsavedDraft(about, opening);
  const before = stepBeside(plan, draft.step, -1);
  const after = stepBeside(plan, draft.step, 1);
  const missing = missingIn(plan, draft.step);
  const canGoOn = !missing && !isSaving;
  useStepBack(plan.isNew && before && !isSaving ? () => change({ do: 'open', step: before }) : undefined);

  const goOn = () => after && change({ do: 'open', step: after });
  const review = async () => {
    if (await showSummary(screen, true)) await save();
  };
  const createNow = isWide ? save : review;
  const main = plan.isNew
    ? { label: t(after ? 'next' : isWide ? 'create' : 'reviewAndCreate'), press: after ? goOn : createNow }
    : { label: t('save'), press: save };
  const press = () => {
    if (canGoOn) void main.press();
  };

  const buttons = (
    <>
      {missing ? (
        <p className={styles.missing} role="status">
          {missingText(missing, words)}
        </p>
      ) : (
        !isWide && <StepDots />
      )}
      <div className={styles.buttons}>
        {!isWide && (
          <KitButton
            variant="light"
            size="custom"
            className={styles.summary}
            icon="overview"
            label={t('summary')}
            enabled={!isSaving}
            onPress={() => void showSummary(screen, false)}
          />
        )}
        {isWide && !plan.isNew && (
          <KitButton
            variant="dark"
            size="lg"
            expanded
            label={t('next')}
            enabled={canGoOn && Boolean(after)}
            onPress={goOn}
          />
        )}
        <KitButton
          size="lg"
          expanded
          label={isSaving ? t(plan.isNew ? 'creatingGame' : 'savingGame') : main.label}
          enabled={!missing}
          busy={isSaving}
          onPress={press}
        />
      </div>
    </>
  );

  return (
    <div className={styles.wizard}>
      <StepPage
        key={draft.step}
        onSubmit={press}
        onTurn={(way) => {
          const step = way > 0 ? canGoOn && after : before;
          if (step) change({ do: 'open', step });
        }}
      />
      {isWide ? (
        <StepsPanel className={styles.panel} title={t('summary')} footer={buttons} />
      ) : (
        <div className={styles.bar}>{buttons}</div>
      )}
    </div>
  );
}
