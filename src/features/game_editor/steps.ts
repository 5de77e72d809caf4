// The steps to set up a game, one record each. The wizard, the panel of steps and the review read this table.
import type { ComponentType } from 'react';
import { type AppText, type AppTextKey, gameKindNoun } from '../../l10n';
import { gameFormats } from '../../ui/kit/game-marks';
import type { StepId } from './draft';
import { EntriesStep } from './entries-step';
import { PeriodStep } from './period-step';
import { type GamePlan, missingIn } from './plan';
import { SettingsStep } from './settings-step';
import { StructureStep } from './structure-step';
import { FormatStep, TypeStep } from './type-steps';
import { entriesWord, periodsText, rosterText, type Words } from './words';

export interface EditorStep {
  id: StepId;
  title: AppTextKey;
  /** The step's name in the note about its lock. Undefined for a step that is never locked. */
  subject?: AppTextKey;
  isOnlyForNew?: boolean;
  /** Whether there is nothing to choose: the wizard then skips the step. */
  isSkipped?: (plan: GamePlan) => boolean;
  Page: ComponentType;
  /** The choices of the step, each with its label. */
  summary: (plan: GamePlan, words: Words) => (readonly [label: string, value: string])[];
}

const editorSteps: readonly EditorStep[] = [
  {
    id: 'type',
    title: 'gameType',
    subject: 'theGameType',
    Page: TypeStep,
    summary: ({ type }, { t }) => [[t('type'), gameKindNoun(t, type)]],
  },
  {
    id: 'format',
    title: 'gameFormat',
    subject: 'theGameFormat',
    isSkipped: ({ type }) => type === 'league',
    Page: FormatStep,
    summary: ({ format }, { t }) => [[t('format'), t(gameFormats[format]?.label ?? 'fantasy')]],
  },
  {
    id: 'period',
    title: 'gamePeriod',
    subject: 'theGamePeriod',
    Page: PeriodStep,
    summary: (plan, words) => [[words.t(plan.type === 'league' ? 'length' : 'slate'), periodsText(plan, words)]],
  },
  {
    id: 'structure',
    title: 'gameStructure',
    subject: 'theGameStructure',
    Page: StructureStep,
    summary: (plan, words) => {
      const { t, format } = words;
      const entries = entriesWord(plan, words);
      const total = plan.isLimited ? format.formatDecimal(plan.rostersLimit) : t('noLimit');
      return [
        [t('mode'), t(plan.isOneOnOne ? 'oneOnOneMode' : 'multiplayer')],
        [t('maximumPerEntrant', { entries }), format.formatDecimal(plan.entriesLimit)],
        [t('maximumTotal', { entries }), total],
      ];
    },
  },
  {
    id: 'settings',
    title: 'gameSettings',
    Page: SettingsStep,
    summary: ({ name, isPublic }, { t }) => [
      [t('name'), name.trim() || '-'],
      [t('visibility'), t(isPublic ? 'public' : 'private')],
    ],
  },
  {
    id: 'entries',
    title: 'gameEntries',
    isOnlyForNew: true,
    Page: EntriesStep,
    summary: (plan, words) => [
      [entriesWord(plan, words), plan.rosters.map((roster) => rosterText(roster, plan, words)).join('\n') || '-'],
    ],
  },
];

export const stepsOf = ({ isNew }: GamePlan) => editorSteps.filter(({ isOnlyForNew }) => isNew || !isOnlyForNew);

export const stepById = (id: StepId) => editorSteps.find((step) => step.id === id) as EditorStep;

/** Says until when the choices of a step can be changed. */
export function lockText({ id, subject = 'theGameType' }: EditorStep, plan: GamePlan, t: AppText): string {
  if (!plan.areRulesSettled) return t('lockedOnceEntered', { subject: t(subject) });
  return id === 'structure' ? t('structureLockedOnceStarted') : t('lockedOnceStarted', { subject: t(subject) });
}

/** The next step (1) or the previous one (-1), without skipped ones. */
export function adjacentStep(plan: GamePlan, id: StepId, direction: 1 | -1): StepId | undefined {
  const steps = stepsOf(plan).filter((step) => step.id === id || !step.isSkipped?.(plan));
  return steps[steps.findIndex((step) => step.id === id) + direction]?.id;
}

export const firstUnfinished = (plan: GamePlan): StepId | undefined =>
  stepsOf(plan).find(({ id }) => missingIn(plan, id))?.id;
