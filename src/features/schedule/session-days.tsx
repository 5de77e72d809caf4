// The matches of a game period by day, for sports without sessions. Their results are hidden until the user wants to see them.
import { useState } from 'react';
import { ListStates } from '../../foundation/season/list-states';
import { useKitText } from '../../l10n';
import { ChoiceChip } from '../../ui/kit/choice-chip';
import { FixtureDays } from './fixture-days';
import { NoEventsMessage } from './game-period-calendar';
import type { PeriodRef } from './period-ref';
import styles from './session-days.module.css';
import { usePeriodFixtures } from './use-period-fixtures';

export function SessionDaysList({ periodRef }: { periodRef: PeriodRef }) {
  const kit = useKitText();
  const [areResultsShown, setResultsShown] = useState(false);
  return (
    <ListStates list={usePeriodFixtures(periodRef.id)} resetKey={periodRef.id} empty={<NoEventsMessage />}>
      {(fixtures) => (
        <>
          <div className={styles.results}>
            <ChoiceChip label={kit('results')} icon="results" selected={areResultsShown} onChange={setResultsShown} />
          </div>
          <FixtureDays fixtures={fixtures} results={areResultsShown ? 'begun' : 'hidden'} />
        </>
      )}
    </ListStates>
  );
}
