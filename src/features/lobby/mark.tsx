// `Mark` is a small coloured sign for what a game is or has. The lists show them, and the legend explains them.
import { type AppTextKey, useText } from '../../l10n';
import { Icon, type IconName } from '../../ui/kit/icon';
import styles from './mark.module.css';

const marks = {
  league: { icon: 'league', label: 'league' },
  contest: { icon: 'contest', label: 'contest' },
  featured: { icon: 'featured', label: 'featured' },
  trending: { icon: 'trending', label: 'trending' },
  own: { icon: 'creator', label: 'createdByYou' },
  prizes: { icon: 'prize', label: 'hasPrizes' },
  private: { icon: 'lock', label: 'privateGame' },
} as const satisfies Record<string, { icon: IconName; label: AppTextKey }>;

export type MarkName = keyof typeof marks;

/** Beside words that say the same it is `silent`. */
export function Mark({ name, size = 16, silent }: { name: MarkName; size?: number; silent?: boolean }) {
  const t = useText();
  const { icon, label } = marks[name];
  return (
    <span className={styles.mark} data-mark={name} title={silent ? undefined : t(label)}>
      <Icon name={icon} size={size} label={silent ? undefined : t(label)} />
    </span>
  );
}

/** Two letters for a word. */
export function Badge({ look, label, children }: { look: string; label: string; children: string }) {
  return (
    <abbr className={styles.badge} data-look={look} title={label}>
      {children}
    </abbr>
  );
}
