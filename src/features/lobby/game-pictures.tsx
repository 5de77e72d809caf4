// The pictures of a game: its cover, and the round one that lies over it. A game without pictures has drawn ones.
import { CountryFlag } from '../../ui/kit/country-flag';
import { CircleImage, RemoteImage } from '../../ui/kit/remote-image';
import styles from './game-pictures.module.css';
import type { ListedGame } from './listed-game';

export const GameCover = ({ game }: { game: ListedGame }) => (
  <RemoteImage
    src={game.customCoverUrl ?? game.cover?.url}
    fit="cover"
    className={styles.cover}
    placeholder={<CoverDrawing type={game.type} />}
  />
);

/** A league of a country shows its flag. */
export const GameAvatar = ({ game, size }: { game: ListedGame; size: number }) =>
  game.countryId ? (
    <CountryFlag code={game.countryId} size={size} shape="circle" border />
  ) : (
    <CircleImage
      src={game.customAvatarUrl ?? game.avatar?.url}
      size={size}
      border
      placeholder="league"
      className={styles.avatar}
    />
  );

/** A bend of a race track with its kerb. */
const CoverDrawing = ({ type }: { type: string }) => (
  <svg
    className={styles.drawing}
    data-type={type}
    viewBox="0 0 208 112"
    preserveAspectRatio="xMidYMid slice"
    aria-hidden="true"
  >
    <path className={styles.asphalt} d="M-10 96C40 96 52 30 104 30s62 52 114 46" />
    <path className={styles.kerb} d="M-10 74C32 74 40 8 104 8s74 50 114 44" />
    <path className={styles.line} d="M-10 96C40 96 52 30 104 30s62 52 114 46" />
  </svg>
);
