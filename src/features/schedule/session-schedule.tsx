// The sessions of a race weekend, in the user's time zone. The running and the next one are highlighted.
import { ListStates } from '../../foundation/season/list-states';
import { useSeasonScope } from '../../foundation/season/scope';
import { useFormat, useKitText, useText } from '../../l10n';
import { LabelChip } from '../../ui/kit/chip';
import { Icon } from '../../ui/kit/icon';
import { LiveDot } from '../../ui/kit/live-dot';
import { useCircuit } from './circuit-page';
import { NoEventsMessage } from './game-period-calendar';
import type { PeriodRef } from './period-ref';
import styles from './session-schedule.module.css';
import { type Fixture, useFixtureName, usePeriodFixtures } from './use-period-fixtures';

/**
 * Lists the sessions of a period with marks for their status, below a chip that names the circuit.
 * The sessions are loaded for the period itself, the circuit for its weekend if there is one. The
 * chip stands outside `ListStates`, so it doesn't wait for the sessions.
 */
export function SessionScheduleList({ periodRef }: { periodRef: PeriodRef }) {
  const t = useText();
  const sessions = usePeriodFixtures(periodRef.id);
  // The first upcoming row is the next session, as the rows are in order of start time. If none is
  // left, `next?.id` is undefined and no row is marked.
  const next = sessions.rows.find(({ status }) => status === 'upcoming');
  return (
    <>
      <CircuitLocalTimeChip gamePeriodId={periodRef.parentId ?? periodRef.id} />
      <ListStates list={sessions} resetKey={periodRef.id} empty={<NoEventsMessage />}>
        {(rows) => (
          <>
            <ol className={styles.sessions}>
              {rows.map((session) => (
                <SessionRow key={session.id} session={session} isNext={session.id === next?.id} />
              ))}
            </ol>
            <p className={styles.note}>{t('inYourTime')}</p>
          </>
        )}
      </ListStates>
    </>
  );
}

/**
 * "next" takes the place of "upcoming" in `data-status` for a single row, which lets the styles
 * tell it from later ones. The mark is a dot while the session runs and a check when it is
 * finished; for other statuses it stays empty, but its element remains.
 */
function SessionRow({ session, isNext }: { session: Fixture; isNext: boolean }) {
  const t = useText();
  const kit = useKitText();
  const { formatDate } = useFormat();
  const name = useFixtureName()(session);
  const { status, kickoffAt } = session;
  return (
    <li className={styles.session} data-status={isNext ? 'next' : status}>
      <span className={styles.mark}>
        {status === 'started' ? <LiveDot size={10} /> : status === 'finished' && <Icon name="check" size={14} />}
      </span>
      <div className={styles.words}>
        <span className={styles.name}>
          {name}
          {status === 'started' && <span className={styles.live}>{t('live')}</span>}
        </span>
        {kickoffAt ? (
          <time dateTime={kickoffAt.toISOString()}>{formatDate('session', kickoffAt)}</time>
        ) : (
          kit('toBeConfirmed')
        )}
      </div>
    </li>
  );
}

/** The name of the circuit, the season and the local offset from UTC. */
function CircuitLocalTimeChip({ gamePeriodId }: { gamePeriodId: string }) {
  const scope = useSeasonScope();
  const [circuit] = useCircuit(gamePeriodId).rows;
  // The empty element has the same class as the filled one, so the styles can hold its place until
  // the circuit is loaded.
  if (!circuit) return <div className={styles.circuit} />;
  // An offset of "+02:00" gives " (UTC +02:00)" after the season. Without an offset the brackets
  // are left out as well, and the text ends with the season.
  const offset = circuit.timeOffset ? ` (UTC ${circuit.timeOffset})` : '';
  return (
    <div className={styles.circuit}>
      <LabelChip>{`${circuit.name} ${scope?.seasonUuid}${offset}`}</LabelChip>
    </div>
  );
}
