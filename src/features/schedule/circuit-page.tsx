// The circuit of a race weekend: how it looks, and its figures.
import { ListStates } from '../../foundation/season/list-states';
import { useSeasonScope } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import { useFormat, useText } from '../../l10n';
import type { Circuit } from '../../models/circuit';
import { KeyValueRow } from '../../ui/kit/key-value-row';
import { RemoteImage } from '../../ui/kit/remote-image';
import { Skeleton } from '../../ui/kit/skeleton';
import { EmptyState } from '../../ui/kit/states';
import { CircuitDrawing } from './circuit-drawing';
import styles from './circuit-page.module.css';

/**
 * Reads the circuit of a game period from the store and lays out its picture and figures.
 * `useCircuit` returns a list, of which callers take the first row; the cell and the session
 * schedule read through it too. `CircuitFacts` serves twice: without a circuit it is the loading
 * view, with one it is the content, so the layout stays much the same when the data arrives.
 */
export function useCircuit(gamePeriodId: string) {
  const scope = useSeasonScope();
  return useStore('circuit', scope && { ...scope, gamePeriodId });
}

export function CircuitPage({ gamePeriodId }: { gamePeriodId: string }) {
  const t = useText();
  return (
    <ListStates
      list={useCircuit(gamePeriodId)}
      resetKey={gamePeriodId}
      loading={<CircuitFacts />}
      empty={<EmptyState icon="flag" title={t('noCircuit')} />}
    >
      {([circuit]) => <CircuitFacts circuit={circuit} />}
    </ListStates>
  );
}

function CircuitFacts({ circuit }: { circuit?: Circuit }) {
  const t = useText();
  const { formatDecimal } = useFormat();
  // A length of 0 counts as unknown, like a missing one, and gives "-".
  const kilometres = (length: number | undefined) => (length ? `${formatDecimal(length)} km` : '-');
  // The empty object leaves all the figures undefined while loading. The rows then differ on
  // purpose in how they treat gaps: debut year and laps vanish when missing or 0, with a ternary
  // because `0 &&` would print the 0. The distance row vanishes for 0 but stays with "-" when
  // undefined.
  const { name, yearDebut, laps, length, distance, record } = circuit ?? {};
  return (
    <>
      <div className={styles.picture}>
        {circuit && (
          <RemoteImage
            src={circuit.imageUrl}
            eager
            placeholder={<CircuitDrawing name={circuit.name} />}
            className={styles.image}
          />
        )}
      </div>
      <h4 className={styles.title}>{t('about')}</h4>
      <dl>
        <KeyValueRow label={t('circuit')}>{name ?? <Skeleton width={180} />}</KeyValueRow>
        {yearDebut ? <KeyValueRow label={t('firstGrandPrix')}>{yearDebut}</KeyValueRow> : null}
        {laps ? <KeyValueRow label={t('numberOfLaps')}>{laps}</KeyValueRow> : null}
        <KeyValueRow label={t('circuitLength')}>{kilometres(length)}</KeyValueRow>
        {distance !== 0 && <KeyValueRow label={t('raceDistance')}>{kilometres(distance)}</KeyValueRow>}
        {record && <KeyValueRow label={t('lapRecord')}>{record}</KeyValueRow>}
      </dl>
    </>
  );
}
