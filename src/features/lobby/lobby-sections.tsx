// `LobbySections` shows the lobby by sections: featured leagues, featured contests, trending leagues …
import { memo, useEffect, useRef, useState } from 'react';
import { useText } from '../../l10n';
import { lobbyTypeOf } from '../../page/routes';
import { useSeason, useSeasonScope } from '../../page/scope';
import { useStore } from '../../page/use-store';
import type { GameType, LobbySectionKey } from '../../shared/game-filters';
import { Carousel } from '../../ui/kit/carousel';
import { Icon } from '../../ui/kit/icon';
import { PageLink } from '../../ui/shell/page-link';
import { browseSection } from './browse';
import { GameCard, type GamesLayout } from './game-card';
import { useGamesLayout } from './games-layout';
import { GameRows, GamesFailed, NoGames } from './games-list';
import { useGamesPlace } from './games-place';
import { gamesLabel, sectionRows, sectionsOf } from './labels';
import styles from './lobby-sections.module.css';
import { Mark } from './mark';

export function LobbySections() {
  const place = useGamesPlace();
  const scope = useSeasonScope();
  const layout = useGamesLayout();
  const first = useSeason()?.defaultLobbyCategory as LobbySectionKey | null | undefined;
  const games = useStore('lobbyGames', scope && { ...scope, type: place.type });
  const types: readonly GameType[] = place.type === 'all' ? ['league', 'contest'] : [place.type];
  const sections = sectionsOf(first).flatMap((section) => types.map((type) => ({ section, type })));
  const { count, end } = useGrowing(sections.length);

  if (games.status === 'error') return <GamesFailed games={games} />;
  if (games.status === 'empty') return <NoGames place={place} />;
  return (
    <div className={styles.sections}>
      {sections.slice(0, count).map(({ section, type }) => (
        <GameSection key={`${section}-${type}`} section={section} type={type} layout={layout} />
      ))}
      <div ref={end} />
    </div>
  );
}

/** On the screen at once. */
const FIRST = 3;
/** How far below the window the next section begins to load, in pixels. */
const AHEAD = 1500;

/** Sections that are far away ask for nothing yet. Each that comes near the window lets the next one follow. */
function useGrowing(total: number) {
  const [count, setCount] = useState(FIRST);
  const end = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (!end.current || count >= total) return;
    const observer = new IntersectionObserver(([entry]) => entry?.isIntersecting && setCount(count + 1), {
      rootMargin: `${AHEAD}px 0px`,
    });
    observer.observe(end.current);
    return () => observer.disconnect();
  }, [count, total]);
  return { count, end };
}

interface GameSectionProps {
  section: LobbySectionKey;
  type: GameType;
  layout: GamesLayout;
}

const GameSection = memo(function GameSection({ section, type, layout }: GameSectionProps) {
  const t = useText();
  const scope = useSeasonScope();
  const { status } = useGamesPlace();
  const { rows, status: state } = useStore('lobbySection', scope && { ...scope, section, type, status });
  if (state === 'empty' || state === 'error') return null;

  const { prefix, mark } = sectionRows[section];
  const title = t(prefix) + gamesLabel(t, type);
  const items = state === 'loading' ? undefined : rows;
  const content = (
    <>
      {mark && <Mark name={mark} silent />}
      {title}
      <Icon name="chevronRight" size={20} className={styles.more} />
    </>
  );
  return (
    <section className={styles.section} data-layout={layout} aria-label={title}>
      <h2 className={styles.heading}>
        {items ? (
          <PageLink to="lobby" target={{ params: { lobbyType: lobbyTypeOf(type) }, extra: browseSection(section) }}>
            {content}
          </PageLink>
        ) : (
          <span aria-disabled="true">{content}</span>
        )}
      </h2>
      {layout === 'grid' ? (
        <Carousel label={title} items={items} storageKey={`lobby-${section}-${type}`}>
          {(game) => <GameCard game={game} layout={layout} />}
        </Carousel>
      ) : (
        <GameRows label={title} items={items}>
          {(game) => <GameCard game={game} layout={layout} />}
        </GameRows>
      )}
    </section>
  );
});
