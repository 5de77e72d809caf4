import { useState } from 'react';
import { RemovableChips } from './chip';
import { FilterButton } from './filter-button';
import { GameMarks } from './game-marks';
import { EntrantsStat, GameStat, OwnEntriesStat } from './game-stat';
import { Icon } from './icon';
import { LegendRows } from './legend';
import { ListRow } from './list-row';
import { PriceLabel } from './price-label';
import type { Samples } from './samples';
import { type Sort, SortBar } from './sort-bar';

const drivers = ['Aro', 'Brandt', 'Costa', 'Dahl', 'Evers', 'Fonte', 'Grau', 'Holm', 'Ivarsson', 'Jung'].map(
  (name, index) => ({ name, price: 3000 - index * 170 }),
);

/** Scrolls by itself, as a list in a panel does. */
function SortedList() {
  const [{ field, direction }, setSort] = useState<Sort<'name' | 'price'>>({ field: 'price', direction: 'desc' });
  const rows = drivers.toSorted((a, b) => (field === 'name' ? a.name.localeCompare(b.name) : a.price - b.price));
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: what scrolls needs to by keyboard
    <section style={{ height: 220, overflow: 'auto' }} aria-label="Drivers" tabIndex={0}>
      {(direction === 'asc' ? rows : rows.toReversed()).map(({ name, price }) => (
        <ListRow key={name} title={name} trailing={<PriceLabel amount={price} />} />
      ))}
      <SortBar
        options={[
          { field: 'price', label: 'Price', direction: 'desc' },
          { field: 'name', label: 'Name', direction: 'asc' },
        ]}
        sort={{ field, direction }}
        onSort={setSort}
      />
    </section>
  );
}

function Filters() {
  const [chosen, setChosen] = useState<readonly string[]>([]);
  const chips = chosen.map((label) => ({ label, onRemove: () => setChosen(chosen.filter((one) => one !== label)) }));
  return (
    <>
      <FilterButton isActive={chosen.length > 0} onPress={() => setChosen(['Featured', 'Under $20M', 'Halden'])} />
      <RemovableChips
        label="Chosen filters"
        chips={chips.length ? [{ label: 'Clear all', isForAll: true, onRemove: () => setChosen([]) }, ...chips] : []}
      />
    </>
  );
}

const game = {
  type: 'contest',
  format: 'pickem',
  status: 'started',
  isInPlay: true,
  isFeatured: true,
  trending: 3,
  slateType: 'weekly',
  hasPrizes: true,
  isPublic: false,
  rostersCount: 128,
  rostersLimit: 500,
  entriesLimit: 3,
};

export default {
  title: 'Lists',
  rows: [
    ['Sort bar, in a list that scrolls by itself', <SortedList key="sorted" />, 'wide'],
    ['Filter button and removable chips', <Filters key="filters" />],
    ['Marks of a game', <GameMarks key="marks" game={game} isOwn />],
    [
      'Used out of a limit, rank',
      <>
        <OwnEntriesStat game={{ ...game, userEntriesCount: 2 }} />
        <EntrantsStat game={game} />
        <EntrantsStat game={{ ...game, userEntriesCount: 2, userTopRank: 3 }} />
        <GameStat icon="swap" label="Substitutions" value={4} limit={null} />
      </>,
    ],
    [
      'Rows of a legend',
      <LegendRows
        key="legend"
        title="Dynamic Pricing"
        rows={[
          { title: 'Price', sign: <PriceLabel amount={1400} /> },
          'divider',
          { title: 'Streak', text: 'Races in a row in the points.', sign: <Icon name="streak" size={18} /> },
        ]}
      />,
      'wide',
    ],
  ],
} satisfies Samples;
