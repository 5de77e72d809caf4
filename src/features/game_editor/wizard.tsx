// Shows one step at a time. A wide screen lists all steps beside it, a phone in a sheet.
import { useDoubleTapGuard } from '../../ui/kit/double-tap';
import { KitButton } from '../../ui/kit/kit-button';
import { markRoot } from '../../ui/kit/root-mark';
import { LoadingState } from '../../ui/kit/states';
import { useEditor, useRebaseDraft } from './editor';
import { StepDots } from './step-dots';
import { StepPage } from './step-page';
import { StepsPanel } from './steps-panel';
import { useUnsavedDraft } from './unsaved-draft';
import { useWizard, type WizardControl } from './use-wizard';
import styles from './wizard.module.css';
import { missingText, useWords } from './words';

/**
 * Defined outside the component so that its identity is stable: React calls a ref callback again
 * whenever it receives a new function.
 */
const markWizard = () => markRoot('data-wizard');

/** `gameKey` identifies the game and its season. */
export function Wizard({ gameKey }: { gameKey: string }) {
  const { t } = useWords();
  const { step } = useEditor().draft;
  // One result serves the page's submit and swipe as well as the buttons, so all of them obey the
  // same conditions. A swipe forward does nothing while `goOn` is undefined: at the last step,
  // while something is missing, or during a save.
  const wizard = useWizard();
  const isDraftReady = useUnsavedDraft(gameKey);
  useRebaseDraft();
  useDoubleTapGuard(step);
  // This return has to stay below the hooks, because React needs the same hooks in the same order
  // on each render.
  if (!isDraftReady) return <LoadingState />;
  return (
    <div className={styles.wizard}>
      <StepPage
        key={step}
        onSubmit={wizard.pressMainButton}
        onSwipe={(direction) => (direction > 0 ? wizard.goOn?.() : wizard.goBack())}
      />
      {wizard.isWide ? (
        <StepsPanel className={styles.panel} title={t('summary')} footer={<Buttons wizard={wizard} />} />
      ) : (
        <div ref={markWizard} className={styles.bar} data-sticky-footer>
          {!wizard.missing && <StepDots />}
          <Buttons wizard={wizard} />
        </div>
      )}
    </div>
  );
}

/** The buttons, and what the current step still lacks. */
function Buttons({ wizard }: { wizard: WizardControl }) {
  const words = useWords();
  const { t } = words;
  // The main button of an existing game saves from whichever step is open, so a wide screen gives
  // such a game a separate button for the next step. For a new game the main button itself moves
  // on until the last step.
  const { isNew } = useEditor().plan;
  const { isWide, isSaving, missing } = wizard;
  return (
    <>
      {missing && (
        <p className={styles.missing} role="status">
          {missingText(missing, words)}
        </p>
      )}
      <div className={styles.buttons}>
        {!isWide && (
          <KitButton
            variant="light"
            size="custom"
            className={styles.summary}
            icon="overview"
            iconSize={20}
            label={t('summary')}
            enabled={!isSaving}
            onPress={wizard.showSummary}
          />
        )}
        {isWide && !isNew && <KitButton variant="dark" size="lg" expanded label={t('next')} onPress={wizard.goOn} />}
        <KitButton
          size="lg"
          expanded
          label={wizard.mainButtonLabel}
          enabled={!missing}
          busy={isSaving}
          onPress={wizard.pressMainButton}
        />
      </div>
    </>
  );
}
