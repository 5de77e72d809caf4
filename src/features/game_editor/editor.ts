// The game that is being set up, for all views of the editor: `const { plan, change } = useEditor()`.
import { useEffect, useMemo } from 'react';
import { useParams } from '../../foundation/navigation/navigation';
import { screenStateFrom, useScreen, useScreenStore } from '../../foundation/screen-state';
import { playedPeriodIds, useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useModel, useStore } from '../../foundation/store/use-store';
import { type Change, draftOf, type EditedDraft, type GameDraft, rebaseDraft, reduce, type StepId } from './draft';
import { type PlanContext, planOf } from './plan';

interface EditorState extends EditedDraft {
  isSaving: boolean;
  isSaved: boolean;
  /** The step to correct after a failed save, and the reason. */
  refusal?: { step: StepId; message: string };
  change: (change: Change) => void;
}

export const gameEditor = screenStateFrom<EditorState, GameDraft>((opening) => (set) => ({
  draft: opening,
  opening,
  isSaving: false,
  isSaved: false,
  change: (change) =>
    set((state) => ({
      draft: reduce(state.draft, change),
      refusal: change.do === 'open' ? state.refusal : undefined,
    })),
}));

/** The game of the address. `model` is undefined for a new game, and while it loads. */
export function useEditedGame() {
  const scope = useSeasonScope();
  const { mode, gameUid } = useParams();
  return useModel('game', scope && mode === 'edit' && gameUid ? { ...scope, uid: gameUid } : undefined);
}

/** Takes over what another tab has changed in the game, so that a save doesn't undo it. */
export function useRebaseDraft() {
  const editor = useScreenStore(gameEditor);
  const { model: game } = useEditedGame();
  useEffect(() => {
    if (game) editor.setState((edited) => rebaseDraft(edited, draftOf(game)));
  }, [editor, game]);
}

/** The days for which a contest can be made: those of the current and the next game period that aren't over. */
export function useSlates(isEnabled: boolean) {
  const scope = useSeasonScope();
  const season = useSeason();
  const parentIds = season && playedPeriodIds(season);
  const args = isEnabled && scope && parentIds ? { ...scope, parentIds, states: ['default', 'live'] } : undefined;
  return useStore('gamePeriods', args);
}

function usePlanContext(): PlanContext {
  const { rows: periods } = useStore('gamePeriods', useSeasonScope());
  const { rows: slates } = useSlates(useScreen(gameEditor, ({ draft }) => draft.type === 'contest'));
  const { model: game } = useEditedGame();
  return useMemo(() => ({ periods, slates, game }), [periods, slates, game]);
}

export function useEditor() {
  const { draft, isSaving, refusal, change } = useScreen(gameEditor, (state) => state);
  const planContext = usePlanContext();
  const plan = useMemo(() => planOf(draft, planContext), [draft, planContext]);
  return { draft, plan, planContext, isSaving, refusal, change };
}
