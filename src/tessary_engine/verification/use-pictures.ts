// The pictures of one step: they are taken or chosen, checked by the user, and sent.
import { useEffect, useRef, useState } from 'react';
import { useStepBack } from '../../foundation/navigation/back';
import { useLeaveGuard } from '../../foundation/navigation/leave-guard';
import { operate } from '../../foundation/store/use-store';
import { useAccountText } from '../../l10n';
import { accountFailures, RequestException } from '../../shared/errors';
import { showConfirmDialog, showInfoDialog } from '../../ui/kit/confirm-dialog';
import { takePhoto } from './camera';
import { documentTypeDisplayName } from './document-name';
import { documentRules } from './document-rules';
import { fileFault, nextAction, onlySent, type Picture, type Pictures, sentName, sideToAdd } from './pictures';
import type { ChosenDocument } from './use-document-choice';

interface State {
  /** Undefined until the user changes something: until then, `stored` is shown. */
  pictures?: Pictures;
  isChoosingFile: boolean;
}

/**
 * Shared by all steps, so that an id isn't used again after a step has been remounted.
 */
let lastId = 0;

/**
 * Drives the pictures of a step from source to upload. A photo stays unsent until the user
 * confirms it in the preview, whereas a chosen file is sent at once. The inner functions take the
 * pictures as `all` and return or pass on the new ones, because `pictures` keeps the value of its
 * render and is out of date after a wait.
 */
export function usePictures(chosenDocument: ChosenDocument, stored: Pictures, onDone: () => Promise<unknown>) {
  const t = useAccountText();
  const [state, setState] = useState<State>({ isChoosingFile: false });
  const [progress, setProgress] = useState<number>();
  const [isBusy, setBusy] = useState(false);
  const [failure, setFailure] = useState<string>();
  const isMounted = useIsMounted();
  /** The picture whose upload is running or has failed. */
  const startedUpload = useRef<Picture>(undefined);
  const { pictures = stored, isChoosingFile } = state;
  const show = (next: Pictures, isChoosingFile = false) => setState({ pictures: next, isChoosingFile });

  // Also true while an upload is running, since a picture counts as sent only after `operate` has
  // succeeded.
  const hasUnsent = Object.values(pictures).some(({ isSent }) => !isSent);
  // "Back" drops a photo, which is soon taken again. With a `failure`, it leaves the page instead, after a question.
  const hasWayBack = isChoosingFile || (hasUnsent && !failure);
  useStepBack(hasWayBack && !isBusy ? () => show(onlySent(pictures)) : undefined);
  // A photo whose upload was never started can be dropped without a question. Once an upload is
  // running or has failed, the user is asked first.
  useLeaveGuard(
    hasUnsent,
    () =>
      !startedUpload.current ||
      showConfirmDialog({
        title: t('pictureNotSent'),
        message: t('leaveWithoutPicture'),
        confirmLabel: t('leave'),
        cancelLabel: t('stay'),
      }),
  );

  const add = (all: Pictures, source: Picture['source'], file: File): Pictures => ({
    ...all,
    [sideToAdd(all)]: { id: String(++lastId), source, file, isSent: false },
  });

  const photograph = async (all: Pictures) => {
    const side = sideToAdd(all);
    const { isFace = false, photoRule } = documentRules[chosenDocument.kind];
    const photo = await takePhoto({
      isFace,
      title: t(isFace ? 'takePhotoOfYou' : side === 'front' ? 'frontSide' : 'backSide'),
      guidance: t(photoRule, { document: documentTypeDisplayName(t, chosenDocument.type) }),
    });
    // The camera can answer with 'file' when a file is to be chosen instead. Without a photo, the
    // pictures stay as they were.
    if (photo === 'file') show(all, true);
    else if (photo)
      show(add(all, 'camera', new File([photo], `${side}-${chosenDocument.type}.jpg`, { type: photo.type })));
  };

  const send = async (all: Pictures, side: keyof Pictures): Promise<Pictures> => {
    const picture = all[side];
    if (!picture?.file) return all;
    const { id: pictureId, file } = picture;
    // Set before the upload and cleared only after success, so that after a failure the leave
    // guard still asks and `showError` can name the file.
    startedUpload.current = picture;
    setProgress(0);
    try {
      await operate(
        'uploadDocument',
        { ...chosenDocument, side, pictureId, file, fileName: sentName(file.name) },
        setProgress,
      );
    } finally {
      setProgress(undefined);
    }
    startedUpload.current = undefined;
    const sent = { ...all, [side]: { ...picture, isSent: true } };
    show(sent);
    return sent;
  };

  // Repeats until the user is needed or the step is done. With a photo of a card's front, it sends
  // the front, then opens the camera for the back and ends; the next call sends the back and
  // finishes.
  const goOn = async (all: Pictures): Promise<unknown> => {
    // An upload may end after the user has left: without this check, it would still open the
    // camera or the next step.
    if (!isMounted.current) return;
    const next = nextAction(all, chosenDocument.needsBack);
    if (next.do === 'send') return goOn(await send(all, next.side));
    if (next.do === 'finish') return onDone();
    return next.source === 'camera' ? photograph(all) : show(all, true);
  };

  const showError = (error: unknown) => {
    if (!isMounted.current) return;
    // For other errors the picture stays unsent and the message appears in the preview, where
    // `goOn` finds it again and retries.
    if (!(error instanceof RequestException)) return setFailure(t('pictureKept'));
    if (error.code !== accountFailures.wrongDocumentType)
      return void showInfoDialog({ title: t('unknownError'), message: t('fileNotTaken') });
    const name = startedUpload.current?.file?.name ?? '';
    void showInfoDialog({ title: t('fileNotValid'), message: t('fileTypeNotSupported', { name }) });
    startedUpload.current = undefined;
    // Drops the refused picture and asks for another file. The updater reads the latest state, as
    // this function may stem from an older render.
    setState(({ pictures = {} }) => ({ pictures: onlySent(pictures), isChoosingFile: true }));
  };

  // Wraps each action that can wait or fail: it clears the last failure, marks the flow as busy,
  // and turns an error into a message.
  const run = async (work: () => Promise<unknown>) => {
    setBusy(true);
    setFailure(undefined);
    try {
      await work();
    } catch (error) {
      showError(error);
    } finally {
      setBusy(false);
    }
  };

  return {
    pictures,
    isChoosingFile,
    /** From 0 to 1 while a picture is being sent. */
    progress,
    isBusy,
    failure,
    photograph: () => run(() => photograph(pictures)),
    chooseFile: () => show(pictures, true),
    takeFile: (file: File) => {
      const fault = fileFault(t, file);
      if (fault) return void showInfoDialog({ title: t('fileNotValid'), message: fault });
      const all = add(pictures, 'file', file);
      show(all);
      // The side comes from the pictures before the file was added. With the new front in `all`,
      // `sideToAdd` would already answer 'back'.
      return void run(() => send(all, sideToAdd(pictures)));
    },
    goOn: () => run(() => goOn(pictures)),
    startAgain: () => {
      startedUpload.current = undefined;
      setFailure(undefined);
      // An empty object and not undefined, which would bring the stored pictures back.
      show({});
    },
  };
}

export type PictureFlow = ReturnType<typeof usePictures>;

function useIsMounted() {
  const isMounted = useRef(false);
  useEffect(() => {
    // Set in the effect and not as the initial value, because React's strict mode runs the cleanup
    // and then the effect again on mounting.
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  return isMounted;
}
