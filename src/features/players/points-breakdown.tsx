// `PointsBreakdown` shows a sum of points and its parts: sessions, boosters and substitutions.
import { useSport } from '../../foundation/season/sport';
import { pointsUnit, useFormat, useText } from '../../l10n';
import { groupListBy, type Points, pointsOf } from '../../shared/scoring';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { Skeleton } from '../../ui/kit/skeleton';
import styles from './points-breakdown.module.css';

/**
 * `boosters`, `substitutions` and `season` are tested against undefined, not for truth: a value of
 * 0 still gets its row, and leaving one out removes the row.
 */
interface PointsBreakdownProps {
  total?: Points;
  /** Left out while they are loading. */
  events?: readonly { fixtureType: string; points: number; count: number }[];
  /** The points that boosters have added. */
  boosters?: number;
  /** Negative where they cost points. */
  substitutions?: number;
  /** Of the whole season so far. */
  season?: number;
}

/**
 * Undefined `events` mean loading: the block is marked as busy and shows three placeholder rows.
 * An empty array counts as loaded and gives no session rows.
 */
export function PointsBreakdown({ total, events, boosters, substitutions, season }: PointsBreakdownProps) {
  const t = useText();
  const sport = useSport();
  const { formatPoints } = useFormat();
  // One group for each session that occurs: events of the types "b", "a" and "b" make two rows,
  // "a" before "b" after the sort below.
  const sessions = groupListBy(events ?? [], ({ fixtureType }) => fixtureType);
  const codes = [...sessions.keys()].sort(); // in one order, however their points change
  // Only an undefined total shows the skeleton. A null one goes to `formatPoints` and is drawn
  // without a unit, and for the sign both count as 0.
  return (
    <div className={styles.breakdown} aria-busy={!events}>
      <p className={styles.total} data-sign={Math.sign(total ?? 0)}>
        <Skeleton loading={total === undefined} width={72}>
          {formatPoints(total)} {total != null && <span className={styles.unit}>{pointsUnit(t, total)}</span>}
        </Skeleton>
      </p>
      <dl className={styles.rows}>
        {codes.map((code) => (
          <Row key={code} label={sport.sessionName(code)} value={pointsOf(sessions.get(code) ?? [])} />
        ))}
        {!events && [1, 2, 3].map((row) => <LoadingRow key={row} />)}
        {boosters !== undefined && <Row label={t('boosters')} value={boosters} />}
        {substitutions !== undefined && <Row label={t('substitutions')} value={substitutions} />}
        {season !== undefined && <Row label={t('season')} value={season} hidePlus />}
      </dl>
    </div>
  );
}

/**
 * `hidePlus` is set for the season's row, which is a score so far, while the parts above it keep
 * their sign as gains or losses.
 */
const Row = ({ label, value, hidePlus }: { label: string; value: number; hidePlus?: boolean }) => (
  <div className={styles.row}>
    <dt>{label}</dt>
    <dd>
      <SignedValueText value={value} hidePlus={hidePlus} colored />
    </dd>
  </div>
);

/**
 * Hidden from screen readers, which learn of the loading from `aria-busy` on the surrounding
 * block.
 */
const LoadingRow = () => (
  <div className={styles.row} aria-hidden="true">
    <Skeleton width={80} />
    <Skeleton width={32} />
  </div>
);
