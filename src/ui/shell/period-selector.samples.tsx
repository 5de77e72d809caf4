/*
 * Shows the period selector in four situations, with one made-up list of 18 periods for all but
 * the loading one. `Selector` holds the choice in its own state, whereas `PeriodSelectorBar` takes
 * it from the address and writes it back there.
 */
import { useState } from 'react';
import type { Samples } from '../kit/samples';
import { PeriodSelector } from './period-selector';
import { PeriodSelectorBar } from './period-selector-bar';

const hosts: [town: string, country: string][] = [
  ['Fjordheim', 'NO'],
  ['Port Avel', 'FR'],
  ['Sierra Roja', 'ES'],
  ['Lake Terrin', 'CA'],
  ['Monte Brava', 'IT'],
  ['Kawahara', 'JP'],
  ['São Tiago', 'BR'],
  ['Old Harbour', 'GB'],
];

/** The latest first, as a season offers them: the next one, one that is being played, and all before it. */
const periods = Array.from({ length: 18 }, (_, index) => {
  // The index wraps around after eight towns: 8 is Fjordheim again, now with "II". 16 and 17
  // repeat the names of 8 and 9, so only the ids tell them apart.
  const [town, countryId] = hosts[index % hosts.length] ?? ['', ''];
  // Starts lie 14 days apart, counted back from 27 September 2026, as months begin at 0. `Date`
  // carries days below 1 into the month before: index 2 gives day -1, which is 30 August.
  return {
    id: `${index}`,
    parentId: null,
    name: `${town} Grand Prix ${index < hosts.length ? '' : 'II'}`.trim(),
    shortName: index < hosts.length ? town : `${town} II`,
    countryId,
    state: index === 0 ? 'default' : index === 1 ? 'live' : 'results',
    isCancelled: index === 4,
    startsAt: new Date(2026, 8, 27 - index * 14),
  };
});

/**
 * Periods 3 and 5 are greyed in the menu. `options` comes last, so that a sample can override the
 * props above it.
 */
function Selector({ start, ...options }: { start: string; enabled?: boolean }) {
  const [selected, setSelected] = useState(start);
  return (
    <PeriodSelector
      periods={periods}
      selected={selected}
      onSelect={setSelected}
      canSelect={({ id }) => !['3', '5'].includes(id)}
      hasOverall
      {...options}
    />
  );
}

export default {
  title: 'Game period',
  rows: [
    ['Chosen on a page', <Selector key="selector" start="13" />, 'wide'],
    ['Of a game with one period', <Selector key="single" start="2" enabled={false} />, 'wide'],
    ['In a header, kept in the address', <PeriodSelectorBar key="bar" periods={periods} hasOverall />, 'wide'],
    ['While periods load', <PeriodSelectorBar key="loading" periods={undefined} />, 'wide'],
  ],
} satisfies Samples;
