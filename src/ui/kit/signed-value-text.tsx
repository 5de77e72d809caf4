// `SignedValueText` shows points with their sign: "+12.5 pts", "-3". Null gives a dash, undefined a placeholder while they load.
import { pointsUnit, useFormat, useText } from '../../l10n';
import type { Points } from '../../shared/scoring';
import { classNames } from './class-names';
import { Skeleton } from './skeleton';
import changeStyles from './value-change.module.css';

interface SignedValueTextProps {
  value: Points;
  /** Stands in place of a 0, in green. */
  zeroText?: string;
  hidePlus?: boolean;
  /** Gains green, losses red. */
  colored?: boolean;
  /** Adds "pts". */
  unit?: boolean;
  className?: string;
}

export function SignedValueText({ value, zeroText, hidePlus, colored, unit, className }: SignedValueTextProps) {
  const t = useText();
  const { formatSignedPoints } = useFormat();
  if (value === undefined) return <Skeleton width={32} />;
  if (value === null) return <span className={className}>-</span>;
  const showsZeroText = value === 0 && zeroText !== undefined;
  const tone = showsZeroText || (colored && value > 0) ? 'up' : colored && value < 0 ? 'down' : undefined;
  const text = showsZeroText ? zeroText : formatSignedPoints(value, { hidePlus });
  return (
    <span className={classNames(changeStyles.change, className)} data-change={tone}>
      {unit && !showsZeroText ? `${text} ${pointsUnit(t, value)}` : text}
    </span>
  );
}
