// The built-in pictures of one kind, to choose from: covers under each other, avatars side by side.
import { ListStates } from '../../foundation/season/list-states';
import { useSeasonScope } from '../../foundation/season/scope';
import { filterList, useStore } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import type { Image } from '../../models/image';
import { GameAvatar, GameCover } from '../../ui/kit/game-pictures';
import { Icon } from '../../ui/kit/icon';
import { RemoteImage } from '../../ui/kit/remote-image';
import type { ImageKind } from './image-kind';
import styles from './image-list.module.css';

interface BuiltInImageListProps {
  kind: ImageKind;
  /**
   * The id of an image, while `onSelect` gets the whole image. With `null` or `undefined` no tile
   * is checked.
   */
  selected: string | null | undefined;
  onSelect: (image: Image) => void;
}

export function BuiltInImageList({ kind, selected, onSelect }: BuiltInImageListProps) {
  const t = useText();
  // The store has the images of both kinds in one list, so they are filtered here.
  const images = filterList(useStore('gameImages', useSeasonScope()), ({ type }) => type === kind);
  // The radio inputs of a kind share one name and thus form one group, and each label makes its
  // whole tile clickable. An image without a `url` stands for the standard picture, which is drawn
  // by `StandardPicture`. For the others `data-standard` is `undefined`, because React would write
  // `false` out as an attribute.
  return (
    <ListStates list={images} resetKey={kind}>
      {(rows) => (
        <div className={styles.list} data-kind={kind} role="radiogroup" aria-label={t('gallery')}>
          {rows.map((image) => (
            <label key={image.id} className={styles.tile} data-standard={!image.url || undefined}>
              <input
                type="radio"
                name={`game-${kind}`}
                className={styles.input}
                checked={image.id === selected}
                onChange={() => onSelect(image)}
                aria-label={image.name}
              />
              {image.url ? (
                <RemoteImage src={image.url} fit="cover" className={styles.picture} />
              ) : (
                <StandardPicture kind={kind} />
              )}
              <CheckBadge />
            </label>
          ))}
        </div>
      )}
    </ListStates>
  );
}

/** What a game without a picture shows. */
const StandardPicture = ({ kind }: { kind: ImageKind }) =>
  kind === 'cover' ? <GameCover game={{ type: 'league' }} /> : <GameAvatar game={{ type: 'league' }} size={72} />;

/**
 * Each tile contains it, chosen or not, so whether it is visible is up to the styles.
 * `ImageUpload` also puts it on the uploaded picture.
 */
export const CheckBadge = () => (
  <span className={styles.badge}>
    <Icon name="check" size={16} />
  </span>
);
