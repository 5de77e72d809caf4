// `GameTags` tells what kind of game it is in a line of small signs.

import { useSession } from '../../foundation/session';
import { useText } from '../../l10n';
import styles from './game-tags.module.css';
import { gameFormats, optionLabel } from './labels';
import type { ListedGame } from './listed-game';
import { Badge, Mark } from './mark';

/** A user's id in the game begins with the id that the creator has. */
const isCreatedBy = ({ creatorId }: ListedGame, userId: string | null | undefined) =>
  Boolean(creatorId && userId && (userId === creatorId || userId.startsWith(`${creatorId}-`)));

/**
 * The signs keep a fixed order, so that cards can be compared. Type and format are there for each
 * game, the others only if they apply. Without a session there is no user id, and no game counts
 * as the user's own. A slate is shown for contests only, even if a league has the field.
 */
export function GameTags({ game }: { game: ListedGame }) {
  const userId = useSession()?.userId;
  return (
    <span className={styles.tags}>
      <Mark name={game.type === 'contest' ? 'contest' : 'league'} />
      <FormatBadge format={game.format} />
      {game.isInPlay && <InPlayBadge />}
      {game.isFeatured && <Mark name="featured" size={15} />}
      {game.trending > 0 && <Mark name="trending" size={15} />}
      {isCreatedBy(game, userId) && <Mark name="own" size={15} />}
      {game.type === 'contest' && game.slateType && <SlateBadge slate={game.slateType} />}
      {game.hasPrizes && <Mark name="prizes" size={15} />}
      {!game.isPublic && <Mark name="private" size={15} />}
    </span>
  );
}

export function FormatBadge({ format }: { format: string }) {
  const t = useText();
  // A format without a row in `gameFormats` is still shown: its raw name serves as text and as
  // label. A known one has its short text on the badge and the full one as label.
  const row = gameFormats[format];
  return (
    <Badge look={format} label={row ? t(row.label) : format}>
      {row ? t(row.short) : format}
    </Badge>
  );
}

export function InPlayBadge() {
  const t = useText();
  return (
    <Badge look="in-play" label={t('inPlay')}>
      {t('inPlayShort')}
    </Badge>
  );
}

/** For how long a contest runs. */
export function SlateBadge({ slate }: { slate: string }) {
  const t = useText();
  // The cast only satisfies the type of the option; the real value is passed on, such as `weekly`.
  // The badge shows the label's first letter, so it follows the language: "Weekly" would give "W".
  const label = optionLabel(t, { set: 'slateTypes', value: slate as 'single' }, 'contest');
  return (
    <Badge look={slate} label={label}>
      {label.slice(0, 1)}
    </Badge>
  );
}
