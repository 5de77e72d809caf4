/*
 * Exports a sample that feeds `ListStates` a hand-made list instead of one from the store. One
 * switch picks the list's status and the other its reset key, so both kinds of change can be tried
 * apart.
 */
import { useState } from 'react';
import { ListStates } from '../../foundation/season/list-states';
import { ListRow } from '../kit/list-row';
import type { Samples } from '../kit/samples';
import { SegmentedSwitch } from '../kit/segmented-switch';

const teams = ['Halden Racing', 'Scuderia Aurel', 'Norrby'];
const statuses = ['ready', 'loading', 'empty', 'error'] as const;
const entrants = ['Ann', 'Ben'];

/** "loading" after "ready" keeps the rows for a second, as after a change of the filter. Another entrant gets a new list. */
function Teams() {
  // A position in `statuses`, as the switch reports it: 0 is "ready".
  const [status, setStatus] = useState(0);
  const [entrant, setEntrant] = useState(0);
  // Only "ready" has rows. `refresh` selects position 1, so a retry from the error state shows
  // "loading" until the switch is moved.
  const list = { status: statuses[status] ?? 'ready', rows: status ? [] : teams, refresh: () => setStatus(1) };
  return (
    <>
      <SegmentedSwitch label="Status" labels={statuses} selected={status} onTap={setStatus} />
      <SegmentedSwitch label="Entrant" labels={entrants} selected={entrant} onTap={setEntrant} />
      <ListStates list={list} resetKey={entrants[entrant]}>
        {(rows) => rows.map((team) => <ListRow key={team} title={team} />)}
      </ListStates>
    </>
  );
}

export default {
  title: 'A list of the store',
  rows: [['Its four states', <Teams key="teams" />, 'wide']],
} satisfies Samples;
