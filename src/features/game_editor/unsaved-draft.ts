// Keeps the unsaved draft in the browser, and restores it after a reload or when a phone has closed the app. Asks before unsaved changes
// are left.
import { useEffect, useState } from 'react';
import { useLeaveGuard } from '../../foundation/navigation/leave-guard';
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { findWork, keepWork } from '../../foundation/unsaved-work';
import { gameKindNoun, useText } from '../../l10n';
import { showDiscardDialog } from '../../ui/kit/confirm-dialog';
import { showSnackMessage } from '../../ui/kit/snacks';
import { type EditedDraft, isDraft, isSameGame, rebaseDraft } from './draft';
import { gameEditor } from './editor';

const workKey = (gameKey: string) => `game:${gameKey}`;

const isUntouched = ({ draft, opening }: EditedDraft) => isSameGame(draft, opening);

/** Returns false while a kept draft is being restored. */
export function useUnsavedDraft(gameKey: string): boolean {
  const t = useText();
  const editor = useScreenStore(gameEditor);
  const isUnsaved = useScreen(gameEditor, (state) => !state.isSaved && (state.isSaving || !isUntouched(state)));
  const [keptDraft, setKeptDraft] = useState(() => findWork<EditedDraft>(workKey(gameKey)));

  useEffect(() => {
    const keep = () => {
      const { draft, opening, isSaved } = editor.getState();
      keepWork(workKey(gameKey), isSaved || isSameGame(draft, opening) ? undefined : { draft, opening });
    };
    if (!keptDraft) return editor.subscribe(keep);
    const restore = (stored: EditedDraft | undefined) => {
      if (isDraft(stored?.draft) && isDraft(stored.opening))
        editor.setState(({ opening }) => rebaseDraft(stored, opening));
      keep(); // deletes a draft whose changes are in the game: an unanswered save may have succeeded
      if (!isUntouched(editor.getState())) showSnackMessage(t('unsavedIsBack'));
    };
    void keptDraft
      .then(restore)
      .catch(reportError)
      .finally(() => setKeptDraft(undefined));
  }, [keptDraft, editor, gameKey, t]);

  useLeaveGuard(isUnsaved, async () => {
    const { draft, opening, isSaving, isSaved } = editor.getState();
    if (isSaved) return true;
    if (isSaving) {
      showSnackMessage(t('saving')); // the page closes after the save, or shows why it failed
      return false;
    }
    const isDiscarded = await showDiscardDialog(gameKindNoun(t, draft.type));
    if (isDiscarded) editor.setState({ draft: opening });
    return isDiscarded;
  });
  return keptDraft === undefined;
}
