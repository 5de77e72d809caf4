// `BoosterBadge` is the small mark of a booster: "TD", "MD", "WC". It is grey if `isActive` is false.
import type { CSSProperties, ReactNode } from 'react';
import type { SportRules } from '../../l10n';
import type { BoosterKind } from '../../shared/boosters';
import styles from './booster-badge.module.css';
import { classNames } from './class-names';
import { Icon, type IconName } from './icon';
import { Tooltip } from './tooltip';

interface BoosterBadgeProps {
  kind: BoosterKind;
  sport: Pick<SportRules, 'boosterAbbreviation' | 'boosterTooltip'>;
  /** The booster's letters or its icon. */
  display?: 'text' | 'image';
  /** Side in pixels. */
  size?: number;
  isActive?: boolean;
  /** How often the booster can still be played. */
  count?: string;
  /** A green dot at its corner. */
  hasDot?: boolean;
  /** Explains the booster in a tooltip, where no text beside it does. */
  showTooltip?: boolean;
  /** What the badge means, if neither a text beside it nor a tooltip says so. */
  label?: string;
  /** How many substitutions a wildcard makes free, for the tooltip. */
  substitutions?: number;
  className?: string;
}

const colors = (background: string, text: string) =>
  ({ '--booster': background, '--on-booster': text }) as CSSProperties;

/** Styles that set `--booster`, the colour of a booster, and `--on-booster`, that of text on it. */
export const boosterColors: Record<BoosterKind, CSSProperties> = {
  turbo: colors('#d93a37', '#ffffff'),
  mega: colors('#fea700', '#000000'),
  wildcard: colors('#6a1b9a', '#ffffff'),
};

export const boosterIcons: Record<BoosterKind, IconName> = {
  turbo: 'boosters',
  mega: 'topPoints',
  wildcard: 'wildcard',
};

export function BoosterBadge(props: BoosterBadgeProps) {
  const {
    kind,
    sport,
    display = 'text',
    size = 16,
    isActive = true,
    count,
    hasDot,
    label,
    showTooltip,
    className,
  } = props;
  const mark: ReactNode =
    display === 'image' ? (
      <Icon name={boosterIcons[kind]} size={size * (count === undefined ? 0.7 : 0.5)} />
    ) : (
      sport.boosterAbbreviation(kind)
    );
  const badge = (
    <span
      className={classNames(styles.badge, className)}
      data-active={isActive || undefined}
      data-dot={hasDot || undefined}
      data-counted={count !== undefined || undefined}
      {...(label && { role: 'img', title: label, 'aria-label': label })}
      style={{ ...boosterColors[kind], minWidth: size, height: size, fontSize: Math.max(12, size * 0.45) }}
    >
      {mark}
      {count !== undefined && <span className={styles.count}>{count}</span>}
    </span>
  );
  if (!showTooltip) return badge;
  return <Tooltip text={sport.boosterTooltip(kind, props.substitutions)}>{badge}</Tooltip>;
}
