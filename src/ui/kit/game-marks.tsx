// `GameMarks` shows what kind of game it is by a line of small icons and badges, also used alone, as in a legend.
import { type AppTextKey, useText } from '../../l10n';
import type { Game } from '../../models/game';
import type { Choice } from '../../shared/game-filters';
import styles from './game-marks.module.css';
import { Icon, type IconName } from './icon';

/**
 * A key is both the name that `GameMark` takes and the `data-mark` attribute for the style sheet,
 * so renaming one affects both. `satisfies` checks icons and texts, while `as const` keeps their
 * exact names in the type.
 */
const marks = {
  league: { icon: 'league', label: 'league' },
  contest: { icon: 'contest', label: 'contest' },
  featured: { icon: 'featured', label: 'featured' },
  trending: { icon: 'trending', label: 'trending' },
  own: { icon: 'creator', label: 'createdByYou' },
  prizes: { icon: 'prize', label: 'hasPrizes' },
  private: { icon: 'lock', label: 'privateGame' },
} as const satisfies Record<string, { icon: IconName; label: AppTextKey }>;

/**
 * Derived from the table: a new entry there is a valid name at once.
 */
export type GameMarkName = keyof typeof marks;

/**
 * Holds keys of texts, not the texts themselves; they are translated when a badge is rendered.
 */
interface FormatRow {
  label: AppTextKey;
  /** Two letters for a badge. */
  short: AppTextKey;
  /**
   * Not used by the badge, which needs only `label` and `short`.
   */
  explanation: AppTextKey;
}

/** Each known code has a row. The back end may send other codes. */
type Rows<KnownCode extends string, Row> = Record<KnownCode, Row> & Record<string, Row>;

/**
 * Leaving out one of the three codes is a type error. A lookup with any other string also
 * compiles, as if it had a row, so users of the table must check for undefined, as `FormatBadge`
 * does.
 */
export const gameFormats: Rows<'fantasy' | 'pickem' | 'predictor', FormatRow> = {
  fantasy: { label: 'fantasy', short: 'fantasyShort', explanation: 'fantasyExplanation' },
  pickem: { label: 'pickEm', short: 'pickShort', explanation: 'pickEmExplanation' },
  predictor: { label: 'predictor', short: 'predictionShort', explanation: 'predictorExplanation' },
};

/** For how long a contest runs. */
export const slateTypes: Rows<Choice<'slateTypes'>, { label: AppTextKey; explanation: AppTextKey }> = {
  single: { label: 'single', explanation: 'singleExplanation' },
  daily: { label: 'daily', explanation: 'dailyExplanation' },
  weekly: { label: 'weekly', explanation: 'weeklyExplanation' },
};

/**
 * Any object with these fields can be marked. A `type` other than `contest` counts as a league,
 * `slateType` matters only for contests, `trending` is a number that shows its mark above 0, and
 * the lock appears when `isPublic` is false.
 */
type MarkedGame = Pick<
  Game,
  'type' | 'format' | 'isInPlay' | 'isFeatured' | 'trending' | 'slateType' | 'hasPrizes' | 'isPublic'
>;

/** `isOwn`: the user has created it. */
export const GameMarks = ({ game, isOwn }: { game: MarkedGame; isOwn: boolean }) => (
  <span className={styles.marks}>
    <GameMark name={game.type === 'contest' ? 'contest' : 'league'} />
    <FormatBadge format={game.format} />
    {game.isInPlay && <InPlayBadge />}
    {game.isFeatured && <GameMark name="featured" size={15} />}
    {game.trending > 0 && <GameMark name="trending" size={15} />}
    {isOwn && <GameMark name="own" size={15} />}
    {game.type === 'contest' && game.slateType && <SlateBadge slate={game.slateType} />}
    {game.hasPrizes && <GameMark name="prizes" size={15} />}
    {!game.isPublic && <GameMark name="private" size={15} />}
  </span>
);

/** `isUnlabelled` is for a mark beside a text that says the same. */
export function GameMark({
  name,
  size = 16,
  isUnlabelled,
}: {
  name: GameMarkName;
  size?: number;
  /**
   * Leaves out the tooltip as well as the icon's label, so that the text isn't given twice.
   */
  isUnlabelled?: boolean;
}) {
  const t = useText();
  // Needs no fallback, unlike the badges: `name` can only be a key of the table.
  const { icon, label } = marks[name];
  return (
    <span className={styles.mark} data-mark={name} title={isUnlabelled ? undefined : t(label)}>
      <Icon name={icon} size={size} label={isUnlabelled ? undefined : t(label)} />
    </span>
  );
}

/**
 * A known code shows its short text, with the full name as the tooltip: `pickem` gives the texts
 * `pickShort` and `pickEm`. An unknown code stands for itself in both places. The style sheet gets
 * the code itself either way, as `data-look`.
 */
export function FormatBadge({ format }: { format: string }) {
  const t = useText();
  const row = gameFormats[format];
  return (
    <Badge look={format} label={row ? t(row.label) : format}>
      {row ? t(row.short) : format}
    </Badge>
  );
}

/**
 * Takes no code from the back end, so its look is fixed and its texts always exist.
 */
export function InPlayBadge() {
  const t = useText();
  return (
    <Badge look="in-play" label={t('inPlay')}>
      {t('inPlayShort')}
    </Badge>
  );
}

/**
 * Has no separate short text: the letter is the first one of the translated label, and so changes
 * with the language.
 */
export function SlateBadge({ slate }: { slate: string }) {
  const t = useText();
  const row = slateTypes[slate];
  // An unknown code serves as its own label: "monthly" would show "m", with "monthly" as the
  // tooltip.
  const label = row ? t(row.label) : slate;
  return (
    <Badge look={slate} label={label}>
      {label.slice(0, 1)}
    </Badge>
  );
}

/** `label` is what the letters mean. */
const Badge = ({ look, label, children }: { look: string; label: string; children: string }) => (
  <abbr className={styles.badge} data-look={look} title={label}>
    {children}
  </abbr>
);
