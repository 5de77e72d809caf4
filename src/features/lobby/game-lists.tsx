// Three layouts for the cards of games: `GameGrid`, `GameRows`, and `GameCarousel` for a section. Without `games`, they show placeholders.
import { useState, useSyncExternalStore } from 'react';
import { windowSize } from '../../ui/kit/breakpoints';
import { Carousel } from '../../ui/kit/carousel';
import { Skeleton } from '../../ui/kit/skeleton';
import { TileGrid } from '../../ui/kit/tiles';
import { useBatchedRendering } from './batched-rendering';
import { GameCard } from './game-card';
import styles from './game-lists.module.css';
import type { ListedGame } from './listed-game';

interface GameListProps {
  /** What the games have in common, for screen readers. */
  label: string;
  games?: readonly ListedGame[];
}

export function GameGrid({ label, games }: GameListProps) {
  const isRendered = useBatchedRendering(games);
  return (
    <TileGrid label={label} items={games}>
      {(game) => isRendered(game) && <GameCard game={game} layout="grid" />}
    </TileGrid>
  );
}

const placeholderKeys = ['1', '2', '3', '4', '5', '6'];

export function GameRows({ label, games }: GameListProps) {
  const isRendered = useBatchedRendering(games);
  return (
    <ul className={styles.rows} aria-label={label} aria-busy={!games}>
      {games
        ? games.map((game) => <li key={game.id}>{isRendered(game) && <GameCard game={game} layout="list" />}</li>)
        : placeholderKeys.map((key) => (
            <li key={key}>
              <Skeleton height="100%" />
            </li>
          ))}
    </ul>
  );
}

/** The smallest distance from one card of a carousel to the next, in pixels. */
const CARD_WIDTH = 208;

function watchWidth(listener: () => void) {
  addEventListener('resize', listener);
  return () => removeEventListener('resize', listener);
}

/** Cards beyond the window's edge are empty until a finger, a mouse or the focus is on the row: most rows are only scrolled past. */
export function GameCarousel({ label, games, storageKey }: GameListProps & { storageKey: string }) {
  const [isReached, setReached] = useState(false);
  const visibleCount = useSyncExternalStore(watchWidth, () => Math.ceil(windowSize().width / CARD_WIDTH));
  const isRendered = useBatchedRendering(isReached ? games : games?.slice(0, visibleCount));
  const reach = () => setReached(true);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only detects that the user comes near
    <div onPointerEnter={reach} onTouchStart={reach} onFocus={reach} onScrollCapture={reach}>
      <Carousel label={label} items={games} storageKey={storageKey}>
        {(game) => isRendered(game) && <GameCard game={game} layout="grid" />}
      </Carousel>
    </div>
  );
}
