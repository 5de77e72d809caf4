// `PickedPlayerSlot` is one place of a team: its player with his price or points, or a button to add one.
import { memo } from 'react';
import type { ReadRow } from '../../data/reads';
import { useCompetitionLook } from '../../foundation/season/competition-look';
import { useSport } from '../../foundation/season/sport';
import { useFormat, useText } from '../../l10n';
import type { PitchPosition } from '../../models/pitch-position';
import type { MultiplierKind } from '../../shared/boosters';
import { playerName, playerShortName, priceChange } from '../../shared/players';
import type { Points } from '../../shared/scoring';
import { isStreakComplete } from '../../shared/streaks';
import { BoosterBadge, boosterColors } from '../../ui/kit/booster-badge';
import { Icon } from '../../ui/kit/icon';
import { PlayerImage } from '../../ui/kit/player-image';
import { PositionBadge } from '../../ui/kit/position-badge';
import { PriceChangeLabel, PriceLabel } from '../../ui/kit/price-label';
import { SentimentGauge } from '../../ui/kit/sentiment-gauge';
import { Skeleton } from '../../ui/kit/skeleton';
import { StreakMark } from '../../ui/kit/streak-mark';
import { VisuallyHidden } from '../../ui/kit/visually-hidden';
import styles from './picked-player-slot.module.css';
import { isConstructor, type PickedPlayerSlotSize } from './pitch-layout';

/**
 * `PitchSlot` passes this type on to saved-places.ts, where `placeholderFor` builds such a row by
 * hand, so a required column added to the read has to be filled in there too.
 */
type SlotPlayer = ReadRow<'playersList'>;

/** A place of a team, with the player who fills it. */
export interface PitchSlot {
  /** From 0, over the whole team. */
  index: number;
  position: Pick<PitchPosition, 'id' | 'slug' | 'name' | 'abbreviation' | 'isFlex'>;
  /**
   * Null is an empty place: the tile then offers to add a player, or only names the position, and
   * it never gets a remove button.
   */
  player: SlotPlayer | null;
  /** Shows the player's points instead of his price. */
  hasPoints?: boolean;
  /**
   * Undefined until the points are known. With `hasPoints`, the tile shows a skeleton until then.
   */
  score?: Points;
}

interface PickedPlayerSlotProps {
  slot: PitchSlot;
  /**
   * Only `selectable` changes anything in this component: the button's pressed state then follows
   * `booster`, and a tick appears. `normal` differs from `none` in `RosterPitch`, which passes
   * `onRemove` for it.
   */
  editable: 'none' | 'normal' | 'selectable';
  size: PickedPlayerSlotSize;
  /** Lineups don't show how a price moves. */
  isOfLineup?: boolean;
  isSelected?: boolean;
  booster?: MultiplierKind;
  enabled?: boolean;
  /**
   * Decides what the tile is: with it a button, without it an image with a label. An empty place
   * shows its plus sign only if this is given.
   */
  onTap?: (slot: PitchSlot) => void;
  onRemove?: (slot: PitchSlot) => void;
  /** Faded, because it can't be chosen. */
  isDimmed?: boolean;
  /** For screen readers, if the tile isn't a place of a team. */
  label?: string;
}

/**
 * `memo` compares props by identity, so a new `slot` object or an inline callback on each render
 * makes it useless. `RosterPitch` passes callbacks from `useStableCallback`.
 */
export const PickedPlayerSlot = memo(function PickedPlayerSlot(props: PickedPlayerSlotProps) {
  const { slot, editable, isSelected, booster, enabled = true, isDimmed, onTap, onRemove } = props;
  const t = useText();
  // Computed even if `props.label` replaces it, because the hook inside has to run on every
  // render.
  const slotLabel = useSlotLabel()(slot, booster);
  const label = props.label ?? slotLabel;
  // Hidden from screen readers, which get `label` instead. Otherwise they would read the name, the
  // badges and the price a second time.
  const content = (
    <span className={styles.content} aria-hidden="true">
      {slot.player ? (
        <FilledSlot {...props} player={slot.player} />
      ) : (
        <EmptySlot position={slot.position} canAdd={onTap !== undefined} />
      )}
    </span>
  );
  // `|| undefined` leaves an attribute out. React would write a plain false as
  // `data-empty="false"`, which a CSS selector such as `[data-empty]` still matches.
  const cardProps = {
    className: styles.card,
    'data-empty': !slot.player || undefined,
    'data-selected': isSelected || undefined,
    'data-boosted': (editable === 'selectable' && booster !== undefined) || undefined,
  };
  // The remove button is a sibling of the choice button, not its child, since HTML doesn't allow a
  // button within a button. The booster's colours are set on the outer element, so that everything
  // in the tile inherits them.
  return (
    <div className={styles.tile} style={booster && boosterColors[booster]} data-dimmed={isDimmed || undefined}>
      {onTap ? (
        <button
          type="button"
          className={styles.choice}
          aria-pressed={editable === 'selectable' ? Boolean(booster) : isSelected}
          disabled={!enabled}
          onClick={() => onTap(slot)}
        >
          <VisuallyHidden>{label}</VisuallyHidden>
          {editable === 'selectable' && slot.player && (
            <span className={styles.tick} data-boosted={booster !== undefined || undefined} aria-hidden="true">
              {booster && <Icon name="check" size={16} />}
            </span>
          )}
          <span {...cardProps}>{content}</span>
        </button>
      ) : (
        <div {...cardProps} role="img" aria-label={label}>
          {content}
        </div>
      )}
      {onRemove && slot.player && (
        <button
          type="button"
          className={styles.remove}
          disabled={!enabled}
          aria-label={`${t('removePrefix')}${playerName(slot.player)}`}
          onClick={({ currentTarget }) => {
            // Has to come before `onRemove`, while this button still has the focus to hand over.
            // It relies on the choice button being the first one in the tile.
            currentTarget.parentElement?.querySelector('button')?.focus(); // this button is removed with the player
            onRemove(slot);
          }}
        >
          <Icon name="close" size={14} />
        </button>
      )}
    </div>
  );
});

/** The label of a tile for screen readers: "2, Driver: Elio Marchetta, $28.6M". */
export function useSlotLabel() {
  const t = useText();
  const sport = useSport();
  const { formatPrice, formatPoints } = useFormat();
  // The hooks run once and the returned function can then label any number of slots, also in a
  // loop, where a hook couldn't be called.
  return ({ index, position, player, hasPoints, score }: PitchSlot, booster?: MultiplierKind): string => {
    const place = `${index + 1}, ${sport.positionLabel(position)}`;
    if (!player) return `${place}: ${t('emptyPlace')}`;
    // A score that hasn't loaded counts as 0 for the wording, while `formatPoints` gets the
    // undefined value itself.
    const value = hasPoints
      ? t('pointsWithUnit', { count: score ?? 0, points: formatPoints(score) })
      : formatPrice(player.price);
    const streaks = player.streaks.filter(isStreakComplete).map(({ type }) => sport.streakProgressLabel(type.id, true));
    // The filter drops the booster when there is none, so that no empty part leaves two commas in
    // a row.
    return [`${place}: ${playerName(player)}`, value, booster && sport.boosterName(booster), ...streaks]
      .filter(Boolean)
      .join(', ');
  };
}

function EmptySlot({ position, canAdd }: Pick<PitchSlot, 'position'> & { canAdd: boolean }) {
  const t = useText();
  const sport = useSport();
  if (!canAdd) return <span className={styles.emptyLabel}>{sport.positionLabel(position)}</span>;
  return (
    <>
      <span className={styles.add}>
        <Icon name="add" size={20} />
      </span>
      <span className={styles.emptyLabel}>{t('addItem', { item: sport.positionLabel(position) })}</span>
    </>
  );
}

/**
 * `player` comes separately from `slot` because the caller has already ruled out null, which
 * spares a check at each use here.
 */
function FilledSlot({ slot, size, isOfLineup, booster, player }: PickedPlayerSlotProps & { player: SlotPlayer }) {
  const sport = useSport();
  const { formatPoints } = useFormat();
  const { hasBikes } = useCompetitionLook();
  // `team` is null for a player whom the cache doesn't have. The colours are then undefined, and
  // React leaves those CSS variables out.
  const { team, lastName } = player;
  const isCar = isConstructor(slot.position);
  const change = priceChange(player);
  // The last name can be null, and then the short name stands in. The number of letters goes to
  // the styles as `--letters`.
  const name = player.isBlank ? playerShortName(player) : (lastName ?? player.shortName);
  // A car is drawn wider and lower than a helmet: at `small`, a helmet gets 30 by 30 and a car 45
  // by 18.
  const height = size === 'small' ? 30 : size === 'normal' ? 38 : 50;
  // Points take the place of the price, its change and the gauge. While the score is undefined,
  // `Number` gives NaN, which isn't below 0, so the skeleton isn't marked as negative.
  return (
    <>
      <span
        className={styles.picture}
        style={{ '--team': team?.primaryColor, '--on-team': team?.onPrimaryColor } as React.CSSProperties}
      >
        <span className={styles.team}>{team?.abbreviation}</span>
        <PlayerImage
          player={player}
          kind="slot"
          hasBikes={hasBikes}
          width={isCar ? height * 1.5 : height}
          height={isCar ? height * 0.6 : height}
          className={isCar ? styles.car : styles.helmet}
        />
      </span>
      <span className={styles.name} style={{ '--letters': name.length } as React.CSSProperties}>
        {name}
      </span>
      <span className={styles.badges}>
        <PositionBadge>{sport.positionAbbreviation(slot.position)}</PositionBadge>
        {booster && <BoosterBadge kind={booster} sport={sport} />}
        {player.streaks.filter(isStreakComplete).map((streak) => (
          <StreakMark key={streak.type.id} streak={streak} />
        ))}
      </span>
      <span className={styles.worth}>
        {slot.hasPoints ? (
          <Skeleton loading={slot.score === undefined} width={24}>
            <span className={styles.score} data-negative={Number(slot.score) < 0 || undefined}>
              {formatPoints(slot.score)}
            </span>
          </Skeleton>
        ) : (
          <>
            <PriceLabel amount={player.price} />
            {!isOfLineup && change !== 0 && (
              <PriceChangeLabel amount={change} isShort className={size === 'small' ? styles.priceChange : undefined} />
            )}
            {!isOfLineup && size !== 'small' && (
              <SentimentGauge
                value={player.probabilityPriceWillChange}
                showTooltip={false}
                className={styles.sentiment}
              />
            )}
          </>
        )}
      </span>
    </>
  );
}

/** Shown while the team is loading, and on a card that offers to create one. */
export const SlotSkeleton = () => (
  <div className={styles.tile} aria-hidden="true">
    <div className={styles.card} data-empty />
  </div>
);
