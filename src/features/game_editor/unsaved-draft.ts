// Keeps the game that is being set up: it is there again after a reload, or when a phone has closed the app meanwhile. Nobody leaves
// it behind without having been asked.
import { useEffect } from 'react';
import { useLeaveGuard } from '../../foundation/leave-guard';
import { currentExtra, pageExtra, setExtra } from '../../foundation/page-extra';
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { findWork, keepWork } from '../../foundation/unsaved-work';
import { gameKindNoun, useFormat, useText } from '../../l10n';
import { showConfirmDialog } from '../../ui/kit/confirm-dialog';
import { showSnackMessage } from '../../ui/kit/snacks';
import { type GameDraft, isSameGame } from './draft';
import { gameEditor } from './editor';

interface UnsavedDraft {
  /** Which game of which season it is. */
  about: string;
  draft: GameDraft;
}

const unsavedDraft = pageExtra<UnsavedDraft | undefined>('unsaved-game', undefined);

export function findUnsaved(about: string): GameDraft | undefined {
  const found = currentExtra(unsavedDraft);
  return found?.about === about ? found.draft : undefined;
}

const workOn = (about: string) => `game:${about}`;

/** `opening` is the draft before anything was changed. */
export function useUnsavedDraft(about: string, opening: GameDraft) {
  const t = useText();
  const { formatNoun } = useFormat();
  const editor = useScreenStore(gameEditor);
  const isUnsaved = useScreen(gameEditor, ({ draft, isSaved }) => !isSaved && !isSameGame(draft, opening));

  useEffect(
    () =>
      editor.subscribe(({ draft, isSaved }, before) => {
        if (isSaved) setExtra(unsavedDraft, undefined);
        else if (draft !== before.draft) setExtra(unsavedDraft, { about, draft });
        keepWork(workOn(about), isSaved || isSameGame(draft, opening) ? undefined : draft);
      }),
    [editor, about, opening],
  );

  useEffect(() => {
    const isUntouched = () => isSameGame(editor.getState().draft, opening);
    const goOn = async () => {
      const found = isUntouched() ? await findWork<GameDraft>(workOn(about)) : undefined;
      if (found && isUntouched()) editor.setState({ draft: found });
      if (isUntouched()) return;
      keepWork(workOn(about), editor.getState().draft);
      showSnackMessage(t('unsavedIsBack'));
    };
    void goOn();
  }, [editor, about, opening, t]);

  useLeaveGuard(isUnsaved, async () => {
    const { draft, isSaving, isSaved } = editor.getState();
    if (isSaved) return true;
    if (isSaving) {
      showSnackMessage(t('saving')); // the page goes by itself, or says why not
      return false;
    }
    const item = gameKindNoun(t, draft.type);
    const isGivenUp = await showConfirmDialog({
      title: t('itemNotSaved', { item }),
      message: t('discardChangesQuestion', { item: formatNoun(item) }),
      confirmLabel: t('discard'),
      cancelLabel: t('goBack'),
    });
    if (isGivenUp) editor.setState({ draft: opening });
    return isGivenUp;
  });
}
