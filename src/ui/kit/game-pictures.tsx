// The pictures of a game: its cover, and the round avatar over it. A game without pictures has drawings instead: as CSS backgrounds,
// since an inline SVG would take longer to render than the rest of a card.

import type { Game } from '../../models/game';
import { CountryFlag } from './country-flag';
import styles from './game-pictures.module.css';
import { CircleImage, RemoteImage } from './remote-image';

export type PicturedGame = Partial<Pick<Game, 'countryId' | 'customAvatarUrl' | 'customCoverUrl'>> & {
  type: string;
  avatar?: Picture | null;
  cover?: Picture | null;
};
type Picture = { url: string | null };

export const GameCover = ({ game }: { game: PicturedGame }) => (
  <span className={styles.cover} data-type={game.type}>
    <RemoteImage
      src={game.customCoverUrl ?? game.cover?.url}
      fit="cover"
      placeholder={null}
      className={styles.picture}
    />
  </span>
);

/** A league of a country shows its flag. */
export const GameAvatar = ({ game, size }: { game: PicturedGame; size: number }) =>
  game.countryId ? (
    <CountryFlag code={game.countryId} size={size} shape="circle" border />
  ) : (
    <CircleImage
      src={game.customAvatarUrl ?? game.avatar?.url}
      size={size}
      border
      placeholder={null}
      className={styles.avatar}
    />
  );
