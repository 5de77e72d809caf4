// `EventsTable` explains points: what happened, how often, and what that has brought.
import { useText } from '../../l10n';
import type { EventLine } from '../../shared/scoring';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { Skeleton } from '../../ui/kit/skeleton';
import styles from './events-table.module.css';

/** What the boosters of a player have added to his points. */
export type PointsBonus = Pick<EventLine, 'name' | 'total'>;

interface EventsTableProps {
  /** What the events are about, for screen readers. */
  label: string;
  /** Left out while they are loading. */
  lines?: readonly EventLine[];
  bonus?: PointsBonus;
  /** Names the columns, where there is one table and not one for each player. */
  hasHead?: boolean;
}

export function EventsTable({ label, lines, bonus, hasHead }: EventsTableProps) {
  const t = useText();
  return (
    <table className={styles.table} aria-label={label} aria-busy={!lines}>
      {hasHead && (
        <thead>
          <tr>
            <th scope="col">{t('event')}</th>
            <th scope="col">{t('frequency')}</th>
            <th scope="col">{t('points')}</th>
          </tr>
        </thead>
      )}
      <tbody>
        {bonus && <Line {...bonus} />}
        {lines ? lines.map((line) => <Line key={line.type} {...line} />) : <LoadingLines count={hasHead ? 10 : 4} />}
      </tbody>
    </table>
  );
}

const Line = ({ name, count, total }: PointsBonus & Partial<EventLine>) => (
  <tr>
    <th scope="row">{name}</th>
    <td>{count !== undefined && `x${count}`}</td>
    <td>
      <SignedValueText value={total} colored />
    </td>
  </tr>
);

const LoadingLines = ({ count }: { count: number }) =>
  [...Array(count).keys()].map((line) => (
    <tr key={line}>
      <td colSpan={3}>
        <Skeleton />
      </td>
    </tr>
  ));
