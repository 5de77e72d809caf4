// `LobbySections` shows the lobby by sections: featured leagues, featured contests, trending leagues …
import { memo, useEffect, useRef, useState } from 'react';
import { lobbyTypeOf } from '../../foundation/navigation/routes';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import type { GameType, LobbySectionKey } from '../../shared/game-filters';
import { GameMark } from '../../ui/kit/game-marks';
import { Icon } from '../../ui/kit/icon';
import { ErrorState } from '../../ui/kit/states';
import { PageLink } from '../../ui/shell/page-link';
import { PAUSE_MS } from './batched-rendering';
import type { GamesLayout } from './game-card';
import { GameCarousel, GameRows } from './game-lists';
import { useGamesLayout } from './games-layout';
import { useGamesSelection } from './games-selection';
import { gamesLabel, sectionRows, sectionsOf } from './labels';
import styles from './lobby-sections.module.css';
import { NoGames } from './no-games';

/**
 * Settles first whether the list has anything to show: an error offers a retry, and an empty list
 * gets `NoGames` instead of sections. While it is still loading, `Sections` is drawn already. The
 * key is the game type, so another type mounts `Sections` anew and its section count is read
 * afresh from `sectionCounts`.
 */
export function LobbySections() {
  const t = useText();
  const selection = useGamesSelection();
  const scope = useSeasonScope();
  const games = useStore('lobbyGames', scope && { ...scope, type: selection.type });
  if (games.status === 'error') return <ErrorState message={t('gamesNotLoaded')} onRetry={games.refresh} />;
  if (games.status === 'empty') return <NoGames selection={selection} />;
  return <Sections key={selection.type} types={selection.type === 'all' ? ['league', 'contest'] : [selection.type]} />;
}

function Sections({ types }: { types: readonly GameType[] }) {
  const layout = useGamesLayout();
  const firstSection = useSeason()?.defaultLobbyCategory as LobbySectionKey | null | undefined;
  // Pairs each section with each type, the types side by side within a section: sections A and B
  // with both types give A-league, A-contest, B-league, B-contest. `count` therefore counts pairs,
  // not sections.
  const sections = sectionsOf(firstSection).flatMap((section) => types.map((type) => ({ section, type })));
  const { count, end } = useLazySections(types.join(), sections.length);
  return (
    <div className={styles.sections}>
      {sections.slice(0, count).map(({ section, type }) => (
        <GameSection key={`${section}-${type}`} section={section} type={type} layout={layout} />
      ))}
      <div ref={end} />
    </div>
  );
}

/** About the height of a section on a phone, in pixels. */
const SECTION_HEIGHT = 248;
/** How far below the window the next section begins to load, in pixels. */
const PRELOAD_PX = 800;

/**
 * Lives outside the components, so the counts outlast leaving the page. The keys are the joined
 * types, such as `league,contest`.
 */
const sectionCounts = new Map<string, number>();

/**
 * Renders the sections in the window one at a time, so that the first games appear at once and a slow phone can react in between.
 * Further sections follow when the user scrolls. After "back", as many are rendered as before, so that the browser can restore the
 * scroll position.
 */
function useLazySections(key: string, total: number) {
  const [count, setCount] = useState(() => sectionCounts.get(key) ?? 1);
  const end = useRef<HTMLDivElement>(null);
  // Each new count runs this again: it notes the count, then arranges for at most one more
  // section. Once all are rendered, it stops.
  useEffect(() => {
    sectionCounts.set(key, count);
    if (!end.current || count >= total) return;
    // Fills the window by timer. With a height of 800, 3 × 248 = 744 still adds a section, while 4
    // × 248 = 992 leaves the rest to the observer.
    if (count * SECTION_HEIGHT < innerHeight) {
      const timer = setTimeout(() => setCount(count + 1), PAUSE_MS);
      return () => clearTimeout(timer);
    }
    // An observer reports once as soon as it starts. So if the end mark is still near the window,
    // for instance because the last section turned out empty and took no height, the next one
    // follows without any scrolling.
    const observer = new IntersectionObserver(([entry]) => entry?.isIntersecting && setCount(count + 1), {
      rootMargin: `0px 0px ${PRELOAD_PX}px`,
    });
    observer.observe(end.current);
    return () => observer.disconnect();
  }, [key, count, total]);
  return { count, end };
}

interface GameSectionProps {
  section: LobbySectionKey;
  type: GameType;
  layout: GamesLayout;
}

/**
 * The props are plain values that stay equal as the count grows, so `memo` spares the sections
 * already drawn when another is added.
 */
const GameSection = memo(function GameSection({ section, type, layout }: GameSectionProps) {
  const t = useText();
  const scope = useSeasonScope();
  const { status } = useGamesSelection();
  const { rows, status: listStatus } = useStore('lobbySection', scope && { ...scope, section, type, status });
  // A section without games, or one that failed, disappears together with its heading. It still
  // takes one place in the count.
  if (listStatus === 'empty' || listStatus === 'error') return null;

  const { prefix, mark } = sectionRows[section];
  const title = t(prefix) + gamesLabel(t, type);
  // Undefined stands for loading: the lists get no games, and the heading is plain text instead of
  // a link.
  const items = listStatus === 'loading' ? undefined : rows;
  const content = (
    <>
      {mark && <GameMark name={mark} isUnlabelled />}
      {title}
      <Icon name="chevronRight" size={20} className={styles.more} />
    </>
  );
  return (
    <section className={styles.section} data-layout={layout} aria-label={title}>
      <h2 className={styles.heading}>
        {items ? (
          <PageLink to="lobby" target={{ params: { lobbyType: lobbyTypeOf(type) }, query: { section } }}>
            {content}
          </PageLink>
        ) : (
          <span aria-disabled="true">{content}</span>
        )}
      </h2>
      {layout === 'grid' ? (
        <GameCarousel label={title} games={items} storageKey={`lobby-${section}-${type}`} />
      ) : (
        <GameRows label={title} games={items} />
      )}
    </section>
  );
});
