// Creates the game, or saves its changes, and opens its page. The draft is kept until the back end has accepted it.
import { useEffect, useRef } from 'react';
import type { EarlierAttempts, SavedGame } from '../../data/operations/game-save-operations';
import type { SeasonScope } from '../../data/remote';
import { gamePage, goTo } from '../../foundation/navigation/destinations';
import { useScreenStore } from '../../foundation/screen-state';
import { useSeasonScope } from '../../foundation/season/scope';
import { currentSession } from '../../foundation/store/session';
import { operate, readOnce, refetchList } from '../../foundation/store/use-store';
import { useKitText, useText } from '../../l10n';
import { logEvent } from '../../platform/analytics';
import { now } from '../../shared/clock';
import { AdapterError, isNotFound, isSignedOut, isUnanswered } from '../../shared/errors';
import { areRulesSettled } from '../../shared/games';
import { showConfirmDialog } from '../../ui/kit/confirm-dialog';
import { showSnackMessage } from '../../ui/kit/snacks';
import { draftOf, type EditedGame, rebaseDraft, type StepId } from './draft';
import { gameEditor, useEditedGame, useEditor } from './editor';
import { useBuiltInPictures } from './game-pictures';
import { type GamePlan, lateStep, planOf, valuesOf, withRulesOf } from './plan';
import { firstUnfinished, lockText, stepById } from './steps';

/** The fields that the back end may refuse, each with the step where it is set. */
const stepsOfFields: Record<string, StepId> = {
  is_contest: 'type',
  name: 'settings',
  is_public: 'settings',
  max_entries: 'structure',
  multi_entry_limit: 'structure',
  is_one_on_one: 'structure',
  game_period_ids: 'period',
  game_period_id: 'period',
  start_game_period_id: 'period',
  end_game_period_id: 'period',
  slots: 'entries',
  picked_team_global_ids: 'entries',
};

/** What a retry needs to find the game, if the first attempt has created it. */
const firstAttempt = async (scope: SeasonScope): Promise<EarlierAttempts> => {
  const { rows } = await readOnce('ownGames', scope, 'localDataOnly');
  return { since: now(), others: rows.map(({ id }) => id), names: [] };
};

export function useSaveGame() {
  const t = useText();
  const kit = useKitText();
  const scope = useSeasonScope();
  const editor = useScreenStore(gameEditor);
  const { plan, planContext, change } = useEditor();
  const { model: game } = useEditedGame();
  const pictures = useBuiltInPictures(!game);

  const showRefusal = (step: StepId, message: string) => {
    change({ do: 'open', step });
    editor.setState({ refusal: { step, message } });
  };

  const refetchGame = async (edited: EditedGame, season: SeasonScope): Promise<EditedGame> => {
    const { rows, error } = await refetchList('game', { ...season, uid: edited.id });
    if (error) throw error;
    const latest = rows[0] ?? edited;
    editor.setState((edited) => rebaseDraft(edited, draftOf(latest)));
    return latest;
  };

  /**
   * Refetches the game first: it may have started, or its creator may have changed it on another phone. Undefined if a choice is no
   * longer allowed; its step then shows why.
   */
  const refreshPlan = async (): Promise<GamePlan | undefined> => {
    if (!scope || !game) return plan;
    const lateStepIn = (edited: EditedGame) => lateStep(editor.getState().draft, edited);
    let latest = await refetchGame(game, scope);
    if (lateStepIn(latest) && !areRulesSettled(latest)) {
      await refetchList('enteredGames', scope); // new entries may be the creator's own, from another phone
      latest = await refetchGame(game, scope);
    }
    const refusedStep = lateStepIn(latest);
    if (refusedStep) editor.setState(({ draft }) => ({ draft: withRulesOf(latest, draft) }));
    const latestPlan = planOf(editor.getState().draft, { ...planContext, game: latest });
    if (refusedStep) showRefusal(refusedStep, lockText(stepById(refusedStep), latestPlan, t));
    return refusedStep ? undefined : latestPlan;
  };

  const send = async (latestPlan: GamePlan) => {
    if (!scope) throw new Error('The season is not known yet');
    const values = valuesOf(latestPlan);
    if (game) return operate('saveGame', { ...scope, gameId: game.id, changes: values });
    const { sending: earlierAttempts = await firstAttempt(scope) } = editor.getState().draft;
    change({ do: 'send', sending: earlierAttempts });
    const newGame = { ...values, avatarId: pictures.avatar?.id, coverId: pictures.cover?.id };
    return operate('createGame', { ...scope, game: newGame, rosters: plan.rosters, earlierAttempts });
  };

  /** Opens the step with the refused value. For other errors, resolves to whether the user wants to retry. */
  const showError = async (error: unknown): Promise<boolean> => {
    const [firstError] = Object.entries(error instanceof AdapterError ? error.errors : {});
    const [field = '', [message] = []] = firstError ?? [];
    const step = stepsOfFields[field];
    if (step && message) {
      showRefusal(step, message);
      return false;
    }
    return showConfirmDialog({
      title: game ? kit('somethingWentWrong') : t('errorCreatingGame'),
      message:
        message ??
        t(isUnanswered(error) ? 'gameNotAnswered' : game ? 'unexpectedErrorMessage' : 'errorCreatingGameMessage'),
      confirmLabel: kit('tryAgain'),
      cancelLabel: t('close'),
    });
  };

  /** The save may have been refused because a game period or the game has begun. */
  const refetchAfterRefusal = () => {
    if (!scope) return;
    void refetchList('gamePeriods', scope);
    if (game) void refetchList('game', { ...scope, uid: game.id });
  };

  /** The game is saved: whatever fails from here on doesn't change that. */
  const openSavedGame = async (saved: SavedGame, { type, isPublic, entriesLimit }: GamePlan) => {
    editor.setState({ isSaved: true });
    if (game) showSnackMessage(t('gameSaved'));
    const page = gamePage('view', { ...saved, type, status: game?.status });
    await goTo(page, undefined, { replace: true });
    logEvent(game ? 'game_saved' : 'game_created', {
      item_id: saved.slug ?? saved.id,
      content_type: type,
      is_public: isPublic ? 1 : 0,
      entries_limit: entriesLimit,
    });
  };

  const save = async (): Promise<void> => {
    if (editor.getState().isSaving) return;
    const checkFinished = (latestPlan: GamePlan) => {
      const unfinished = firstUnfinished(latestPlan);
      if (unfinished) change({ do: 'open', step: unfinished });
      return !unfinished;
    };
    if (!checkFinished(plan)) return;
    editor.setState({ isSaving: true, refusal: undefined });
    let latestPlan: GamePlan | undefined;
    let saved: SavedGame;
    try {
      latestPlan = await refreshPlan();
      if (!latestPlan || !checkFinished(latestPlan)) return editor.setState({ isSaving: false });
      saved = await send(latestPlan);
    } catch (error) {
      if (game && isNotFound(error)) {
        editor.setState({ isSaved: true }); // the game no longer exists, as its page will say
        return goTo(gamePage('view', game), undefined, { replace: true });
      }
      refetchAfterRefusal();
      editor.setState({ isSaving: false });
      const wasSignedOut = isSignedOut(error) || !currentSession()?.userId; // the sign-in page says so
      if (!wasSignedOut && (await showError(error))) await latestSave.current();
      return;
    }
    await openSavedGame(saved, latestPlan);
  };
  const latestSave = useRef(save); // a retry needs the data that was refetched after the failure
  useEffect(() => {
    latestSave.current = save;
  });
  return save;
}
