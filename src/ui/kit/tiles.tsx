// `TileGrid` lays cards of one size out in rows: two on a phone, three on a wider one, beyond that as many as fit.
import type { ReactNode } from 'react';
import { classNames } from './class-names';
import { Skeleton } from './skeleton';
import styles from './tiles.module.css';

export type TilesProps<Item> = {
  /** What the cards have in common, for screen readers. */
  label: string;
  /** Left out while they are loading: grey cards hold their places. */
  items?: readonly Item[];
  children: (item: Item) => ReactNode;
  className?: string;
};

export const TileGrid = <Item extends { id: string }>({ label, items, children, className }: TilesProps<Item>) => (
  <div className={classNames(styles.container, className)}>
    <ul className={classNames(styles.tiles, styles.grid)} aria-label={label} aria-busy={!items}>
      <Tiles items={items}>{children}</Tiles>
    </ul>
  </div>
);

/** The items alone, for any `<ul>` that lays them out. */
export const Tiles = <Item extends { id: string }>({
  items,
  children,
}: Pick<TilesProps<Item>, 'items' | 'children'>) =>
  items
    ? items.map((item) => (
        <li key={item.id} className={styles.tile}>
          {children(item)}
        </li>
      ))
    : ['1', '2', '3', '4', '5', '6'].map((key) => (
        <li key={key} className={styles.tile}>
          <Skeleton height="100%" />
        </li>
      ));
