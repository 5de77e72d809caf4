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
import { type BegunDraft, beginAnew, isDraft, isSameGame } from './draft';
import { gameEditor } from './editor';

interface UnsavedDraft extends BegunDraft {
  /** Which game of which season it is. */
  about: string;
}

const unsavedDraft = pageExtra<UnsavedDraft | undefined>('unsaved-game', undefined);

const isReadable = (found: BegunDraft | undefined) => isDraft(found?.draft) && isDraft(found.opening);

export function findUnsaved(about: string): BegunDraft | undefined {
  const found = currentExtra(unsavedDraft);
  return found?.about === about && isReadable(found) ? found : undefined;
}

const workOn = (about: string) => `game:${about}`;

const isUntouched = ({ draft, opening }: BegunDraft) => isSameGame(draft, opening);

export function useUnsavedDraft(about: string) {
  const t = useText();
  const { formatNoun } = useFormat();
  const editor = useScreenStore(gameEditor);
  const isUnsaved = useScreen(gameEditor, (state) => !state.isSaved && (state.isSaving || !isUntouched(state)));

  useEffect(
    () =>
      editor.subscribe(({ draft, opening, isSaved }, before) => {
        if (isSaved) setExtra(unsavedDraft, undefined);
        else if (draft !== before.draft) setExtra(unsavedDraft, { about, draft, opening });
        keepWork(workOn(about), isSaved || isSameGame(draft, opening) ? undefined : { draft, opening });
      }),
    [editor, about],
  );

  useEffect(() => {
    const goOn = async () => {
      const found = isUntouched(editor.getState()) ? await findWork<BegunDraft>(workOn(about)) : undefined;
      if (found && isReadable(found) && isUntouched(editor.getState()))
        editor.setState(({ opening }) => beginAnew(found, opening));
      const { draft, opening } = editor.getState();
      const isBegun = !isSameGame(draft, opening);
      keepWork(workOn(about), isBegun ? { draft, opening } : undefined);
      if (!isBegun) return;
      showSnackMessage(t('unsavedIsBack'));
    };
    void goOn();
  }, [editor, about, t]);

  useLeaveGuard(isUnsaved, async () => {
    const { draft, opening, isSaving, isSaved } = editor.getState();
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
