// `EventsTable` explains points: what happened, how often, and what that has brought.
import { useText } from '../../l10n';
import type { EventLine } from '../../shared/scoring';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { Skeleton } from '../../ui/kit/skeleton';
import styles from './events-table.module.css';

interface EventsTableProps {
  /** What the events are about, for screen readers. */
  label: string;
  /** Left out while they are loading. */
  lines?: readonly (Omit<EventLine, 'count'> & Partial<EventLine>)[];
  /** Names the columns, where there is one table and not one for each player. */
  hasHead?: boolean;
}

export function EventsTable({ label, lines, hasHead }: EventsTableProps) {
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
        {lines ? (
          lines.map(({ type, name, count, total }) => (
            <tr key={type}>
              <th scope="row">{name}</th>
              <td>{count !== undefined && `x${count}`}</td>
              <td>
                <SignedValueText value={total} colored />
              </td>
            </tr>
          ))
        ) : (
          <LoadingLines count={hasHead ? 10 : 4} />
        )}
      </tbody>
    </table>
  );
}

const LoadingLines = ({ count }: { count: number }) =>
  [...Array(count).keys()].map((line) => (
    <tr key={line}>
      <td colSpan={3}>
        <Skeleton />
      </td>
    </tr>
  ));
