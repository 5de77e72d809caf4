// The sheets behind `openGameImagePicker` and `pickPreparedImage`.
import { type ReactNode, useState } from 'react';
import { operate, refetchList, useModel } from '../../foundation/use-store';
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

const titles: Record<ImageKind, AppTextKey> = { avatar: 'changeAvatarImage', cover: 'changeCoverImage' };

/** The fields of a game for a prepared picture, and for the creator's own, which is shown instead. */
const fields = {
  avatar: { prepared: 'avatarId', own: 'customAvatarUrl' },
  cover: { prepared: 'coverId', own: 'customCoverUrl' },
} as const;

interface FrameProps {
  kind: ImageKind;
  onSave?: () => unknown;
  children: ReactNode;
}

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

export function GameImagePicker({ game: opened, kind, onDone }: GameImagePickerProps) {
  const t = useText();
  const { competitionUuid, seasonUuid, id: gameId } = opened;
  const scope = { competitionUuid, seasonUuid };
  const game = useModel('game', { ...scope, uid: gameId }, 'localDataOnly').model ?? opened;
  const { prepared, own } = fields[kind];
  const [tab, setTab] = useState<'gallery' | 'upload'>(game[own] ? 'upload' : 'gallery');
  const [chosen, choose] = useState<Image>();
  const stored = game[own] ? undefined : game[prepared];
  const isChanged = chosen !== undefined && chosen.id !== stored;
  const save = async () => {
    const { error } = await refetchList('game', { ...scope, uid: gameId }); // the save sends the whole game
    if (isNotFound(error)) return onDone(); // the page below says so
    if (error) throw error;
    await operate('saveGame', { ...scope, gameId, changes: { [prepared]: chosen?.id, [own]: null } });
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
            content: <BuiltInImageList kind={kind} selected={chosen?.id ?? stored} onSelect={choose} />,
          },
          {
            id: 'upload',
            label: t('upload'),
            content: <ImageUpload game={game} kind={kind} onUploaded={() => choose(undefined)} />,
          },
        ]}
      />
    </Frame>
  );
}

interface PreparedImagePickerProps {
  kind: ImageKind;
  current: string | undefined;
  onChosen: (image: Image) => void;
}

export function PreparedImagePicker({ kind, current, onChosen }: PreparedImagePickerProps) {
  const [chosen, choose] = useState<Image>();
  return (
    <Frame kind={kind} onSave={chosen && (() => onChosen(chosen))}>
      <BuiltInImageList kind={kind} selected={chosen?.id ?? current} onSelect={choose} />
    </Frame>
  );
}
