/*
 * Draws the illustrations for the pages of the portfolio's tour. They are built from the shared
 * stage, tiles and rows with fixed sample values, so they take no props and read no store. Where a
 * list is mapped, the colour or number is also the React key, so it must not occur twice in that
 * list.
 */
import type { CSSProperties } from 'react';
import { Icon } from '../../ui/kit/icon';
import { PriceChangeLabel } from '../../ui/kit/price-label';
import { Competitor, Row, Stage, Tile } from './pictures';
import styles from './pictures.module.css';

const Star = () => (
  <span className={styles.star}>
    <Icon name="portfolio" size={14} />
  </span>
);

export const FollowedPlayers = () => (
  <Stage>
    <div className={styles.fan}>
      {(['blue', 'red', 'yellow'] as const).map((color) => (
        <Tile key={color} color={color}>
          <Star />
        </Tile>
      ))}
    </div>
  </Stage>
);

/**
 * One element, used in both rows of `Alerts`. React elements are immutable, so sharing it is fine.
 */
const bell = (
  <span className={styles.bell}>
    <Icon name="notifications" size={20} />
  </span>
);

export const Alerts = () => (
  <Stage>
    <div className={styles.stack}>
      <Row start={bell} end={<PriceChangeLabel amount={10} />} />
      <Row start={bell} end={<PriceChangeLabel amount={-10} />} />
    </div>
  </Stage>
);

export const Swap = () => (
  <Stage>
    <div className={styles.swap}>
      <Tile color="violet" className={styles.leaving} />
      <span className={styles.arrows}>
        <Icon name="swap" size={28} />
      </span>
      <Tile color="green" />
    </div>
  </Stage>
);

/**
 * Each number sets both the label and the `--share` property for the stylesheet: 70 gives "70%" in
 * both.
 */
export const Thresholds = () => (
  <Stage>
    <div className={styles.sliders}>
      {[70, 55, 85].map((percent) => (
        <div key={percent} className={styles.slider} style={{ '--share': `${percent}%` } as CSSProperties}>
          <b>{percent}%</b>
        </div>
      ))}
    </div>
  </Stage>
);

/**
 * Only the red row, in the middle, gets the `chosen` class.
 */
export const StarredPlayer = () => (
  <Stage>
    <div className={styles.list}>
      {(['yellow', 'red', 'blue'] as const).map((color) => (
        <Row
          key={color}
          className={color === 'red' ? styles.chosen : undefined}
          start={<Competitor color={color} className={styles.face} />}
          end={<Icon name="portfolio" size={22} />}
        />
      ))}
    </div>
  </Stage>
);
