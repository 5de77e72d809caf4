// The bench's table: 5,000 players, in the columns of a players list.
import { useState } from 'react';
import { createRoot } from 'react-dom/client';
import { BarButton } from '../src/ui/kit/bar-button';
import { loadLaterIcons } from '../src/ui/kit/icon';
import { PriceChangeLabel, PriceLabel } from '../src/ui/kit/price-label';
import { CircleImage } from '../src/ui/kit/remote-image';
import { RowName } from '../src/ui/kit/row-name';
import { StarButton } from '../src/ui/kit/star-button';
import { type StatColumn, StatTable } from '../src/ui/kit/stat-table';
import { many } from './players';
import '../src/ui/theme.css';

/**
 * The remainders scatter the values, so that sorting by price and by points gives different
 * orders. Row 100 gets the price 2700, the change -30 and 400 points. Changes run from -40 to 40,
 * so rises, falls and zero all occur.
 */
const players = many(5000, (index) => ({
  id: String(index),
  name: `Elio Marchetta ${index}`,
  team: `Team ${index % 20}`,
  price: 1000 + ((index * 37) % 2000),
  change: (index % 9) * 10 - 40,
  points: (index * 7919) % 500,
}));
type Player = (typeof players)[number];

/**
 * Defined outside the component, so that every render passes the same array to the table.
 */
const columns: readonly StatColumn<Player>[] = [
  {
    id: 'star',
    label: '',
    width: 44,
    // The handler does nothing: the button is here for what it costs to render.
    cell: ({ name }) => <StarButton label={name} selected={false} onChange={() => {}} />,
  },
  {
    id: 'name',
    label: 'Player',
    width: 140,
    isName: true,
    cell: ({ name, team }) => (
      <RowName picture={<CircleImage src={undefined} size={32} />} detail={team}>
        {name}
      </RowName>
    ),
  },
  { id: 'price', label: 'Price', width: 50, align: 'end', cell: ({ price }) => <PriceLabel amount={price} /> },
  {
    id: 'change',
    label: 'Change',
    width: 50,
    align: 'end',
    cell: ({ change }) => <PriceChangeLabel amount={change} />,
  },
  { id: 'points', label: 'Points', width: 50, align: 'end', cell: ({ points }) => points },
  {
    id: 'add',
    label: '',
    width: 44,
    isAction: true,
    cell: ({ name }) => <BarButton icon="add" aria-label={name} onPress={() => {}} />,
  },
];

/** Sorted in advance, as a read returns them. */
const orders = {
  points: players.toSorted((a, b) => b.points - a.points),
  price: players.toSorted((a, b) => b.price - a.price),
};

/**
 * Set while `Table` renders, so `showPlayers` works only after the first render. Until it is
 * called, the table has no rows.
 */
let setRows: (rows: readonly Player[]) => void;

function Table() {
  const [rows, set] = useState<readonly Player[]>();
  setRows = set;
  return (
    <>
      <p>
        Budget <PriceLabel amount={900} />
      </p>
      <StatTable label="Players" columns={columns} rows={rows} press={() => ({ onPress: () => {} })} />
    </>
  );
}

const frame = () => new Promise(requestAnimationFrame);

/** Resolves when every row in the window is rendered. */
async function waitForRows() {
  // The row index counts the head as 1, so the first player is row 2.
  const isRendered = (row: number) => document.querySelector(`[aria-rowindex="${row}"]`) !== null;
  const areRowsRendered = () => {
    const top = document.querySelector('[role="rowgroup"]')?.getBoundingClientRect().top;
    if (top === undefined) return false;
    // 56 is the height of a row in pixels and must match the table's. With the rows starting at
    // 156, the pixel at 843 is in row 14: 687 / 56 gives 12, plus 2.
    const rowAt = (y: number) => Math.floor((y - top) / 56) + 2; // the head is the first
    // Looks for the first and last row in the window. Once the table is scrolled, `top` is
    // negative and the first visible row is the one at 0: with `top` at -560, row 12.
    return isRendered(rowAt(Math.max(top, 0))) && isRendered(rowAt(innerHeight - 1));
  };
  // Waits a frame before the first check. After a sort, the old rows still have the wanted
  // indexes, so a check made at once would pass too early.
  do await frame();
  while (!areRowsRendered());
  // A frame's callbacks run before it is painted, so one more frame lets the rows found reach the
  // screen.
  await frame();
}

/**
 * `blocked` covers the time since the last call of `longestBlock`, so a caller who wants to leave
 * out the loading of the page must reset it first.
 */
async function showPlayers(order: keyof typeof orders) {
  const start = performance.now();
  // The orders are fixed arrays, so React has nothing to render if the same one is asked for twice
  // in a row. To measure a sort, alternate them.
  setRows(orders[order]);
  await waitForRows();
  return { ms: performance.now() - start, blocked: window.longestBlock() };
}

declare global {
  interface Window {
    /** Shows the players in this order. Resolves to how long that took, and how long the page was blocked, in milliseconds. */
    showPlayers: typeof showPlayers;
  }
}

createRoot(document.getElementById('root') as Element).render(<Table />);
await loadLaterIcons(); // as in the app, which has them before a table opens
// Set last, because the measurements wait for this name as the sign that the page is ready.
window.showPlayers = showPlayers;
