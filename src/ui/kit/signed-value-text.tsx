// `SignedValueText` shows points with their sign: "+12.5 pts", "-3".
import { pointsUnit, useFormat, useText } from '../../l10n';
import { classNames } from './class-names';
import change from './value-change.module.css';

interface SignedValueTextProps {
  value: number;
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
  const isReplaced = value === 0 && zeroText !== undefined;
  const tone = isReplaced || (colored && value > 0) ? 'up' : colored && value < 0 ? 'down' : undefined;
  const text = isReplaced ? zeroText : formatSignedPoints(value, { hidePlus });
  return (
    <span className={classNames(change.change, className)} data-change={tone}>
      {unit && !isReplaced ? `${text} ${pointsUnit(t, value)}` : text}
    </span>
  );
}
