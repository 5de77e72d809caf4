/*
 * Shows the layout parts of the kit with fixed sample data. `Positions` and `Slots` hold the
 * selection that the controlled parts get as props and report back through a callback; the other
 * samples are static elements. The same `games` and `card` feed both the carousel and the tile
 * grid, and `slots` is cut from `games` too, so a change to that list shows in several samples.
 */
import { useState } from 'react';
import { Carousel } from './carousel';
import { FormationGrid } from './formation-grid';
import { KeyValueRow } from './key-value-row';
import { KitButton } from './kit-button';
import { Pager } from './pager';
import { Panel } from './panel';
import { PositionTabs } from './position-tabs';
import type { Samples } from './samples';
import { TabLabel } from './tab-label';
import { TileGrid } from './tiles';

/**
 * Each name is also the item's id, so the names must stay unique. `Slots` starts at one of them.
 */
const games = ['Monaco', 'Monza', 'Suzuka', 'Interlagos', 'Spa', 'Silverstone', 'Zandvoort', 'Austin'].map((id) => ({
  id,
}));
/**
 * A render function for one item, passed as the child of the carousel and the grid. Its button
 * does nothing when pressed.
 */
const card = ({ id }: { id: string }) => (
  <Panel>
    <KitButton kind="outlined" label={id} onPress={() => {}} />
  </Panel>
);

const positions = [
  { id: '1', name: 'Drivers', abbreviation: 'DR' },
  { id: '2', name: 'Teams', abbreviation: 'CR' },
];

function Positions() {
  // Starts as undefined, so the tabs are first shown without a selection.
  const [selected, setSelected] = useState<string>();
  return <PositionTabs positions={positions} selected={selected} onSelect={setSelected} />;
}

/**
 * The first four games become pages. `index` counts from 0 and the label from 1, so Monza at index
 * 1 is "Team 2".
 */
const slots = games.slice(0, 4).map(({ id }, index) => ({
  id,
  label: `Team ${index + 1}`,
  content: (
    <Panel title={`Team ${index + 1}`}>
      <KitButton kind="outlined" label={`Edit ${id}`} onPress={() => {}} />
    </Panel>
  ),
}));

function Slots() {
  const [selected, setSelected] = useState('Monza');
  // The page after the selected one. From Monza, index 1, it is `slots[2]`, Suzuka. From the last
  // page, Interlagos, it is `slots[4]`, which is undefined: the button is then disabled, and its
  // handler would keep the selection. An id that isn't found gives -1 + 1 = 0, the first page.
  const next = slots[slots.findIndex(({ id }) => id === selected) + 1];
  return (
    <div>
      <Pager label="Your teams" pages={slots} selected={selected} onChange={setSelected} />
      <KitButton label="Next team" enabled={Boolean(next)} onPress={() => setSelected(next?.id ?? selected)} />
    </div>
  );
}

/**
 * A tile of fixed size, so that the formation's rows of three, two and one differ only in their
 * number of tiles.
 */
const slot = (number: number) => (
  <div
    style={{
      display: 'grid',
      placeItems: 'center',
      width: 73,
      height: 96,
      borderRadius: 'var(--radius-sm)',
      background: 'var(--color-surface)',
    }}
  >
    {number}
  </div>
);

/**
 * `satisfies` checks the shape without widening the type. A row is a title, an element and, for
 * some, 'wide'.
 */
export default {
  title: 'Layouts',
  ground: 'canvas',
  rows: [
    [
      'Carousel',
      <Carousel key="carousel" label="Races" items={games} storageKey="kit">
        {card}
      </Carousel>,
      'wide',
    ],
    [
      'Carousel, loading',
      <Carousel key="loading" label="Races to come">
        {card}
      </Carousel>,
      'wide',
    ],
    ['Pager', <Slots key="pager" />, 'wide'],
    [
      'Tile grid',
      <TileGrid key="grid" label="Circuits" items={games.slice(0, 5)}>
        {card}
      </TileGrid>,
      'wide',
    ],
    [
      'Formation',
      <FormationGrid key="formation" rows={[[1, 2, 3], [4, 5], [6]]}>
        {slot}
      </FormationGrid>,
      'wide',
    ],
    ['Position tabs', <Positions key="positions" />],
    [
      'Section of a list, facts',
      <Panel key="facts" padded={false}>
        <TabLabel>Circuit</TabLabel>
        <dl>
          <KeyValueRow label="Length">5.793 km</KeyValueRow>
          <KeyValueRow label="Laps">53</KeyValueRow>
          <KeyValueRow label="Lap record" />
        </dl>
      </Panel>,
      'wide',
    ],
  ],
} satisfies Samples;
