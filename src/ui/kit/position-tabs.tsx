// `PositionTabs` filters a list of players by position.
import { useText } from '../../l10n';
import { useBreakpoint } from './breakpoints';
import { SegmentedSwitch } from './segmented-switch';
import { Skeleton } from './skeleton';

type PositionTabsProps = {
  /** Left out while they are loading. */
  positions?: readonly { id: string; name: string; abbreviation: string }[];
  /** Undefined for all positions. */
  selected: string | undefined;
  onSelect: (id: string | undefined) => void;
  className?: string;
};

export function PositionTabs({ positions, selected, onSelect, className }: PositionTabsProps) {
  const t = useText();
  const isWide = useBreakpoint() >= 768;
  if (!positions) return <Skeleton width={160} height={36} />;
  // Two names find room on any phone, more of them only on a wide screen.
  const showsFullNames = isWide || positions.length < 3;
  return (
    <SegmentedSwitch
      className={className}
      label={t('allPositions')}
      labels={[t('all'), ...positions.map(({ name, abbreviation }) => (showsFullNames ? name : abbreviation))]}
      selected={positions.findIndex(({ id }) => id === selected) + 1}
      onTap={(index) => onSelect(positions[index - 1]?.id)}
    />
  );
}
