/*
 * Exports four samples of `StatTable`: a short report, a table without rows, and 5,000 made-up
 * drivers, once in a panel and once in a box that scrolls by itself. Both long ones render
 * `Drivers`, which keeps the order through `useSorted` and the chosen row in its own state. It
 * hands the same `sort` and `onSort` to the table and to `SortBar`, so the two work on one order.
 * The rows are computed once, when the module loads.
 */
import { useMemo, useState } from 'react';
import { BarButton } from './bar-button';
import { KitButton } from './kit-button';
import { ModalPanel } from './modal-panel';
import { showAppModal } from './overlays';
import { PriceChangeLabel, PriceLabel } from './price-label';
import { CircleImage } from './remote-image';
import { RowName } from './row-name';
import type { Samples } from './samples';
import { showSnackMessage } from './snacks';
import type { Sort } from './sort-bar';
import { SortBar } from './sort-bar';
import { StarButton } from './star-button';
import { type StatColumn, StatTable } from './stat-table';

const first = ['Ayla', 'Bruno', 'Chiara', 'Dmitri', 'Elena', 'Finn', 'Greta'];
const last = ['Novak', 'Keita', 'Lindqvist', 'Okafor', 'Sato', 'Moreau', 'Vance', 'Amadi', 'Kovac', 'Pereira', 'Holm'];

/**
 * All values follow from the index, so they are the same at each load. Index 1 gives a price of
 * 500 + 37 * 10 = 870, a change of 7 * 10 - 40 = 30 and 919 points. The 7 first and 11 last names
 * repeat as a pair after 77 rows; the number at the end keeps each name unique.
 */
const drivers = Array.from({ length: 5000 }, (_, index) => ({
  id: String(index),
  name: `${first[index % first.length]} ${last[index % last.length]} ${index + 1}`,
  team: `Team ${(index % 20) + 1}`,
  price: 500 + ((index * 37) % 250) * 10,
  change: ((index * 7) % 9) * 10 - 40,
  points: (index * 7919) % 1000,
  picked: (index * 31) % 100,
  races: index % 25,
}));
type Driver = (typeof drivers)[number];

/**
 * Defined outside the components, so that each `cell` stays the same function: the rows compare
 * them, and new ones would make them render again.
 */
const columns: readonly StatColumn<Driver>[] = [
  {
    id: 'star',
    label: '',
    width: 44,
    cell: ({ name }) => <StarButton label={`Star ${name}`} selected={false} onChange={() => {}} />,
  },
  {
    id: 'name',
    label: 'Driver',
    width: 150,
    isName: true,
    sort: 'asc',
    cell: ({ name, team }) => (
      <RowName picture={<CircleImage src={undefined} size={32} />} detail={team}>
        {name}
      </RowName>
    ),
  },
  {
    id: 'price',
    label: 'Price',
    width: 56,
    align: 'end',
    sort: 'desc',
    cell: (row) => <PriceLabel amount={row.price} />,
  },
  {
    id: 'change',
    label: 'Change',
    width: 60,
    align: 'end',
    sort: 'desc',
    cell: ({ change }) => <PriceChangeLabel amount={change} />,
  },
  { id: 'points', label: 'Points', width: 48, align: 'end', sort: 'desc', cell: ({ points }) => points },
  { id: 'picked', label: 'Picked', width: 48, align: 'end', sort: 'desc', cell: ({ picked }) => `${picked}%` },
  { id: 'races', label: 'Races', width: 44, align: 'end', cell: ({ races }) => races },
  {
    id: 'add',
    label: '',
    width: 44,
    isAction: true,
    // From a price of 2500 up, a driver can't be added, the same limit as for pressing the row.
    cell: ({ name, price }) => (
      <BarButton
        icon="add"
        aria-label={`Add ${name}`}
        enabled={price < 2500}
        onPress={() => showSnackMessage(`${name} is in`)}
      />
    ),
  },
];

/**
 * Columns without a `sort`, such as `races`, give an empty array here and so drop out of the menu.
 */
const sortOptions = columns.flatMap(({ id, label, sort }) => (sort ? [{ field: id, label, direction: sort }] : []));

/** Sorts as the store's reads do. */
function useSorted() {
  const [sort, setSort] = useState<Sort>({ field: 'points', direction: 'desc' });
  // Choosing a row renders `Drivers` again, but the 5,000 rows are sorted again only for a new
  // `sort`.
  const rows = useMemo(() => {
    // At run time this can also be `price`, `change` or `picked`: numbers, which `<` compares as
    // it does `points`.
    const field = sort.field as 'name' | 'points';
    const sorted = drivers.toSorted((a, b) => (a[field] < b[field] ? -1 : a[field] > b[field] ? 1 : 0));
    // `reverse` works in place, which is fine on the copy from `toSorted`; `drivers` keeps its
    // order. It turns ties around too: of the drivers with 0 points, index 4000 comes before 3000.
    return sort.direction === 'asc' ? sorted : sorted.reverse();
  }, [sort]);
  return { rows, sort, onSort: setSort };
}

function Drivers() {
  const [chosen, setChosen] = useState<string>();
  const sorted = useSorted();
  return (
    <>
      <StatTable
        {...sorted}
        label="Drivers"
        columns={columns}
        press={({ id, price }) => ({
          selected: id === chosen,
          enabled: price < 2500,
          onPress: () => setChosen(id),
        })}
      />
      <SortBar options={sortOptions} sort={sorted.sort} onSort={sorted.onSort} />
    </>
  );
}

const DriversPanel = () => (
  <ModalPanel title="Drivers" padded={false} footer={<KitButton label="Done" expanded onPress={() => {}} />}>
    <Drivers />
  </ModalPanel>
);

const report: readonly StatColumn<Driver>[] = [
  { id: 'name', label: 'Driver', width: 120, isName: true, cell: ({ name }) => name },
  { id: 'team', label: 'Team', width: 60, flex: 1, cell: ({ team }) => team },
  { id: 'points', label: 'Points', width: 50, align: 'end', cell: ({ points }) => <strong>{points}</strong> },
];

export default {
  title: 'Tables',
  rows: [
    [
      'A few rows, as in a report',
      <StatTable key="report" label="Report" columns={report} rows={drivers.slice(0, 5)} rowHeight={46} />,
      'wide',
    ],
    [
      'Loading',
      <div key="loading" style={{ height: 200, overflow: 'hidden' }}>
        <StatTable label="Loading" columns={columns} />
      </div>,
      'wide',
    ],
    [
      'Thousands of rows in a panel',
      <KitButton key="panel" label="5,000 drivers" onPress={() => void showAppModal(() => <DriversPanel />)} />,
    ],
    [
      'Thousands of rows, scrolling by themselves',
      <section key="rows" style={{ height: 420, overflow: 'auto' }}>
        <Drivers />
      </section>,
      'wide',
    ],
  ],
} satisfies Samples;
