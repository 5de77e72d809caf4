/*
 * Shows the kit's list parts as one group of samples. Where a part takes its state from outside, a
 * small component here holds it and passes it down with a callback, so that a press changes what
 * is shown. The drivers and the game are constants shared between renders: sorting and the
 * variants of the game work on copies.
 */
import { useState } from 'react';
import { Checkbox } from './checkbox';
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
import { StarButton } from './star-button';
import { Tooltip } from './tooltip';

/**
 * Prices fall by 170 from one name to the next: Aro costs 3000, Brandt 2830 and Jung, at index 9,
 * 3000 - 1530 = 1470. The names are in alphabetical order, so the highest price first gives the
 * same order as the names from A to Z.
 */
const drivers = ['Aro', 'Brandt', 'Costa', 'Dahl', 'Evers', 'Fonte', 'Grau', 'Holm', 'Ivarsson', 'Jung'].map(
  (name, index) => ({ name, price: 3000 - index * 170 }),
);

/** Scrolls by itself, as a list in a panel does. */
function SortedList() {
  // Field and direction are one state, so a choice in the sort bar replaces both in a single
  // update. The start value matches the direction of the bar's price option.
  const [{ field, direction }, setSort] = useState<Sort<'name' | 'price'>>({ field: 'price', direction: 'desc' });
  // Sorted in ascending order whatever the direction is; the list below reverses the result for
  // 'desc'. `toSorted` and `toReversed` return new arrays, which matters because `drivers` is
  // shared by all renders and sorting it in place would change it for the next one.
  const rows = drivers.toSorted((a, b) => (field === 'name' ? a.name.localeCompare(b.name) : a.price - b.price));
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: keys only scroll what can have the focus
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

/** The first row counts its presses, but not those of its star and tooltip. */
function RowsWithControls() {
  // The count is in the subtitle to make a stray press visible. The star's own callback changes
  // only `starred`, so if the number rises as well, the press has also reached the row's
  // `onPress`.
  const [presses, setPresses] = useState(0);
  const [starred, setStarred] = useState(false);
  const [compared, setCompared] = useState(false);
  return (
    <div>
      <ListRow
        leading={<StarButton label="Star Ayla Aro" selected={starred} onChange={setStarred} />}
        title="Ayla Aro"
        subtitle={`Pressed ${presses} times`}
        trailing={
          <>
            <Tooltip text="Price goes up after the race">
              <Icon name="trending" size={18} />
            </Tooltip>
            <PriceLabel amount={1420} />
          </>
        }
        onPress={() => setPresses(presses + 1)}
      />
      <ListRow
        leading={<Checkbox bare label="Compare Bruno Brandt" selected={compared} onChange={setCompared} />}
        title="Bruno Brandt"
        subtitle="Leads to the top of this page"
        trailing={<PriceLabel amount={1180} />}
        link={<a href="#/kit" />}
      />
      <ListRow
        leading={<StarButton label="Star Chiara Costa" selected={false} onChange={() => {}} />}
        title="Chiara Costa"
        subtitle="Can't be chosen, but starred"
        trailing={<PriceLabel amount={990} />}
        enabled={false}
        onPress={() => {}}
      />
    </div>
  );
}

function Filters() {
  // Holds the labels themselves, which also identify the chips. The button sets all three again,
  // whatever was removed before, and counts as active while at least one is left.
  const [chosen, setChosen] = useState<readonly string[]>([]);
  // Removing goes by label: taking 'Halden' from the three leaves 'Featured' and 'Under $20M'. Two
  // equal labels would disappear together. 'Clear all' is put before these chips only if there are
  // some, so an empty choice gives an empty list and not a lone 'Clear all'.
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

/**
 * The base for the marks and stats below. It has limits, 500 rosters and 3 entries, but no counts
 * for the user: the samples that need `userEntriesCount` or `userTopRank` add them in a spread
 * copy, so that the same stat can be shown with and without them.
 */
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

/**
 * The stats sit in a fragment, so one row shows them side by side for comparison. The last of them
 * has a null limit, the case without a maximum.
 */
export default {
  title: 'Lists',
  rows: [
    ['Rows with controls of their own', <RowsWithControls key="rows" />, 'wide'],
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
