// The sheets behind `openGameImagePicker` and `pickBuiltInImage`.
import { type ReactNode, useState } from 'react';
import { operate, refetchList, useModel } from '../../foundation/store/use-store';
import { type AppTextKey, useText } from '../../l10n';
import type { Game } from '../../models/game';
import type { Image } from '../../models/image';
import { isNotFound } from '../../shared/errors';
import { ActionButton } from '../../ui/kit/action-button';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { Tabs } from '../../ui/kit/tabs';
import type { ImageKind } from './image-kind';
import { BuiltInImageList } from './image-list';
import { ImageUpload } from './image-upload';

/**
 * Used for the sheet's title, and in `GameImagePicker` also as the label of the tabs.
 */
const titles: Record<ImageKind, AppTextKey> = { avatar: 'changeAvatarImage', cover: 'changeCoverImage' };

/** The fields of a game for a built-in picture, and for the creator's own, which is shown instead. */
const fields = {
  avatar: { builtInField: 'avatarId', uploadedField: 'customAvatarUrl' },
  cover: { builtInField: 'coverId', uploadedField: 'customCoverUrl' },
} as const;

interface FrameProps {
  kind: ImageKind;
  /**
   * Leaving it out disables the Save button, which is how both pickers say that there is nothing
   * to save. Its result is returned to `ActionButton`, so a promise gets through.
   */
  onSave?: () => unknown;
  children: ReactNode;
}

/**
 * Common sheet of both pickers. It knows nothing of games or the chosen image.
 */
function Frame({ kind, onSave, children }: FrameProps) {
  const t = useText();
  return (
    <ModalPanel
      title={t(titles[kind])}
      width={434}
      height={640}
      footer={<ActionButton expanded label={t('save')} enabled={Boolean(onSave)} onAction={() => onSave?.()} />}
    >
      {children}
    </ModalPanel>
  );
}

interface GameImagePickerProps {
  game: Game;
  kind: ImageKind;
  onDone: () => void;
}

/**
 * Only a choice from the gallery goes through Save. `ImageUpload` reports a finished upload with
 * `onUploaded`, and the sheet stays open after it until the parent closes it.
 */
export function GameImagePicker({ game: initialGame, kind, onDone }: GameImagePickerProps) {
  const t = useText();
  const { competitionUuid, seasonUuid, id: gameId } = initialGame;
  const scope = { competitionUuid, seasonUuid };
  // Follows the stored game, so that a change made while the sheet is open shows up here. The game
  // that was passed in stands in while the store has none.
  const game = useModel('game', { ...scope, uid: gameId }, 'localDataOnly').model ?? initialGame;
  const { builtInField, uploadedField } = fields[kind];
  // Evaluated for the first render only: the tab doesn't jump when `uploadedField` changes later.
  const [tab, setTab] = useState<'gallery' | 'upload'>(game[uploadedField] ? 'upload' : 'gallery');
  // Undefined until a gallery image is picked, and again after an upload. Otherwise Save would
  // replace the new upload with the earlier choice.
  const [chosenImage, setChosenImage] = useState<Image>();
  // While an upload is shown, no gallery image counts as the stored one. Take a game with
  // `avatarId` '7' and a `customAvatarUrl`: picking '7' differs from undefined, so it can be saved
  // and brings that picture back.
  const storedId = game[uploadedField] ? undefined : game[builtInField];
  const isChanged = chosenImage !== undefined && chosenImage.id !== storedId;
  const save = async () => {
    // The result carries its error instead of throwing it, so it has to be checked before saving.
    // A missing game closes the sheet without a save; another error is thrown, and the sheet stays
    // open.
    const { error } = await refetchList('game', { ...scope, uid: gameId }); // the save sends the whole game
    if (isNotFound(error)) return onDone(); // the game's page shows that it is gone
    if (error) throw error;
    // Both fields change together. With the upload left in place, it would still be shown instead
    // of the chosen picture.
    await operate('saveGame', {
      ...scope,
      gameId,
      changes: { [builtInField]: chosenImage?.id, [uploadedField]: null },
    });
    onDone();
  };
  return (
    <Frame kind={kind} onSave={isChanged ? save : undefined}>
      <Tabs
        label={t(titles[kind])}
        selected={tab}
        onChange={setTab}
        tabs={[
          {
            id: 'gallery',
            label: t('gallery'),
            content: <BuiltInImageList kind={kind} selected={chosenImage?.id ?? storedId} onSelect={setChosenImage} />,
          },
          {
            id: 'upload',
            label: t('upload'),
            content: <ImageUpload game={game} kind={kind} onUploaded={() => setChosenImage(undefined)} />,
          },
        ]}
      />
    </Frame>
  );
}

interface BuiltInImagePickerProps {
  kind: ImageKind;
  currentId: string | undefined;
  onChosen: (image: Image) => void;
}

/**
 * Saves nothing itself but hands the image to `onChosen`. Save is enabled by any pick, even of the
 * image that has `currentId`, as there is no comparison like `isChanged` above.
 */
export function BuiltInImagePicker({ kind, currentId, onChosen }: BuiltInImagePickerProps) {
  const [chosenImage, setChosenImage] = useState<Image>();
  return (
    <Frame kind={kind} onSave={chosenImage && (() => onChosen(chosenImage))}>
      <BuiltInImageList kind={kind} selected={chosenImage?.id ?? currentId} onSelect={setChosenImage} />
    </Frame>
  );
}
