// Uploads the creator's own picture for a game, or says why that isn't possible yet.
import { useRef, useState } from 'react';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import { operate, useModel } from '../../foundation/store/use-store';
import { type AppTextKey, gameKindNoun, useFormat, useKitText, useText } from '../../l10n';
import type { Game } from '../../models/game';
import { firstErrorMessage } from '../../shared/errors';
import { Icon } from '../../ui/kit/icon';
import { RemoteImage } from '../../ui/kit/remote-image';
import { Spinner } from '../../ui/kit/spinner';
import { fitImage, imageTypes } from './fit-image';
import type { ImageKind } from './image-kind';
import { CheckBadge } from './image-list';
import { uploadRule } from './image-rules';
import styles from './image-upload.module.css';

/**
 * The sizes are strings because they are filled into a translated text. `upload` turns the width
 * into a number for `fitImage`.
 */
const recommendedSizes = { cover: { width: '1920', height: '300' }, avatar: { width: '512', height: '512' } } as const;
const guidance = ['fileFormats', 'rudeImageryNotPermitted'] as const satisfies AppTextKey[];

interface ImageUploadProps {
  game: Game;
  kind: ImageKind;
  onUploaded: () => void;
}

export function ImageUpload(props: ImageUploadProps) {
  const t = useText();
  const season = useSeason();
  const { model: user } = useModel('gameUser', useSeasonScope());
  const { game, kind } = props;
  // Only a loaded user without the permission is stopped here. While the user is still unknown,
  // the rest is shown.
  if (user && !user.canUploadImages) return <p className={styles.notice}>{t('permissionsRevoked')}</p>;
  // The rule needs the number of entries that the season requires, so nothing is shown before the
  // season is there.
  if (!season) return null;
  const rule = uploadRule(game, season);
  if (!rule.isAllowed) return <UploadLockedNotice game={game} {...rule} />;
  return (
    <>
      <UploadTile {...props} />
      <ul className={styles.guidance}>
        <li>{t('recommendedImageSize', recommendedSizes[kind])}</li>
        {guidance.map((key) => (
          <li key={key}>{t(key)}</li>
        ))}
      </ul>
    </>
  );
}

interface LockedProps {
  game: Game;
  threshold: number;
  needsFullGame: boolean;
}

/**
 * The count is shown against the threshold, not against the game's limit: 4 entries in a game for
 * 20 read 4/5 if the season requires 5. A game for 3 has to be full, so there 2 entries read 2/3,
 * with the other sentence below.
 */
function UploadLockedNotice({ game, threshold, needsFullGame }: LockedProps) {
  const t = useText();
  const { formatDecimal, formatNoun } = useFormat();
  const entries = t(game.type === 'league' ? 'teams' : 'lineups');
  const noun = formatNoun(gameKindNoun(t, game.type));
  return (
    <div className={styles.notice}>
      <p className={styles.count}>
        <Icon name="lock" size={20} />
        {entries}: <b>{formatDecimal(game.rostersCount)}</b>/{formatDecimal(threshold)}
      </p>
      {needsFullGame
        ? t('uploadImagesWhenFills', { game: noun })
        : t('uploadImagesWhenReaches', { game: noun, count: threshold, unit: formatNoun(entries) })}
    </div>
  );
}

function UploadTile({ game, kind, onUploaded }: ImageUploadProps) {
  const t = useText();
  const kit = useKitText();
  const input = useRef<HTMLInputElement>(null);
  const [isUploading, setUploading] = useState(false);
  const [errorMessage, setErrorMessage] = useState<string>();
  // The uploaded picture of this kind, if there is one. It decides whether the tile shows a
  // picture and which label it has.
  const url = kind === 'cover' ? game.customCoverUrl : game.customAvatarUrl;

  // Fits the picture, sends it, and calls `onUploaded` only after the operation has succeeded. The
  // error of an earlier attempt is removed first.
  const upload = async (chosenFile: File) => {
    setErrorMessage(undefined);
    setUploading(true);
    const { competitionUuid, seasonUuid, id: gameId } = game;
    try {
      const file = await fitImage(chosenFile, Number(recommendedSizes[kind].width));
      // `fitImage` returns either a file or the key of a text that says why it can't be used. The
      // `return` still passes through `finally`, so the tile doesn't stay busy.
      if (typeof file === 'string') return setErrorMessage(t(file));
      await operate('uploadGameImage', { competitionUuid, seasonUuid, gameId, kind, file });
      onUploaded();
    } catch (error) {
      // Also catches what `fitImage` or `onUploaded` throws. An error without a message of its own
      // gets the general one.
      setErrorMessage(firstErrorMessage(error) ?? kit('notSaved'));
    } finally {
      setUploading(false);
    }
  };

  // The visible button opens the hidden file input. While uploading it is only marked with
  // `aria-disabled`, which keeps it focusable but doesn't block clicks, so `onClick` has to check
  // `isUploading` to prevent a second upload.
  return (
    <>
      <input
        ref={input}
        type="file"
        hidden
        accept={imageTypes.join()}
        onChange={({ target }) => {
          // Taken out before the value is reset, since the reset empties the list of files. If
          // nothing was chosen, `file` is `undefined` and nothing is uploaded.
          const [file] = target.files ?? [];
          target.value = ''; // else the same file couldn't be chosen again
          if (file) void upload(file);
        }}
      />
      <button
        type="button"
        className={styles.tile}
        data-kind={kind}
        aria-disabled={isUploading}
        onClick={() => !isUploading && input.current?.click()}
      >
        {url && !isUploading && (
          <>
            <RemoteImage src={url} fit="cover" className={styles.picture} />
            <CheckBadge />
          </>
        )}
        <span className={styles.words} role="status">
          {isUploading ? <Spinner size={18} /> : <Icon name="upload" size={url ? 18 : 26} />}
          {t(isUploading ? 'uploadingImage' : url ? 'upload' : 'selectImageToUpload')}
        </span>
      </button>
      {errorMessage && (
        <p className={styles.error} role="alert">
          {errorMessage}
        </p>
      )}
    </>
  );
}
