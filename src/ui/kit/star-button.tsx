// `StarButton` marks a favourite: a player, a competition. It changes at once, and back again with a message if `onChange` rejects.
import { classNames } from './class-names';
import { Icon } from './icon';
import styles from './star-button.module.css';
import { useOptimisticChoice } from './use-optimistic-choice';

type StarButtonProps = {
  /** What is starred, as "Star Ayla Novak": a screen reader adds whether it is. */
  label: string;
  selected: boolean;
  onChange: (selected: boolean) => unknown;
  /** In pixels. The touch target is 44 by 44. */
  size?: number;
  enabled?: boolean;
  className?: string;
};

export function StarButton({ label, selected, onChange, size = 20, enabled = true, className }: StarButtonProps) {
  const [isOn, choose] = useOptimisticChoice(selected, onChange);
  return (
    <button
      type="button"
      className={classNames(styles.star, className)}
      aria-label={label}
      aria-pressed={isOn}
      disabled={!enabled}
      onClick={() => void choose(!isOn)}
    >
      <Icon name="portfolio" size={size} />
    </button>
  );
}
