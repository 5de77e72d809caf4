// The tabs of a game's page. A wide window shows the leaderboard beside them.
import { type RefObject, useEffect, useRef, useState } from 'react';
import { currentExtra, pageExtra, setExtra, useExtra } from '../../foundation/navigation/page-extra';
import { useText } from '../../l10n';
import { hasStarted, rosterTypeOf } from '../../shared/games';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { Tabs } from '../../ui/kit/tabs';
import { GameLeaderboard } from '../leaderboards';
import { StandingsView } from '../standings';
import type { PageGame } from './game-actions';
import { GameRules, GameScoring } from './game-guide';
import { GameOverview } from './game-overview';
import styles from './game-tabs.module.css';

type GameTab = 'leaderboard' | 'teams' | 'standings' | 'rules' | 'scoring';

/**
 * `undefined` means that the user hasn't chosen a tab, so `GameTabs` works out the first one
 * itself.
 */
const tabExtra = pageExtra<GameTab | undefined>('gameTab', undefined);

/**
 * `GameTabs` and `LeaderboardBeside` share this limit, so the leaderboard is either a tab or a
 * column, never both.
 */
const useIsLeaderboardBeside = () => useBreakpoint() >= 992;

/** Begins with the leaderboard for a user who plays in a game that has begun, else with the teams. */
export function GameTabs({ game }: { game: PageGame }) {
  const t = useText();
  const isLeaderboardBeside = useIsLeaderboardBeside();
  const [hadBegun] = useState(hasStarted(game)); // if the game begins now, the tab doesn't change
  // Only the start of the game is frozen, not the number of entries. In a begun game with 0
  // entries this gives the teams, and after the user's first entry the leaderboard, unless a tab
  // was chosen.
  const selectedTab = useExtra(tabExtra) ?? (hadBegun && game.userEntriesCount ? 'leaderboard' : 'teams');
  const leaderboard = { id: 'leaderboard', label: t('leaderboard'), content: <GameLeaderboard game={game} /> } as const;
  const container = useRef<HTMLDivElement>(null);
  const choose = (tab: GameTab) => {
    setExtra(tabExtra, tab);
    // A negative top means that the start of the tabs has scrolled out above the window. If it is
    // still in view, the page stays where it is.
    const isFarDown = container.current && container.current.getBoundingClientRect().top < 0;
    if (isFarDown) container.current?.scrollIntoView(); // each tab is read from its top
  };
  // Beside the column there is no leaderboard tab, so the teams are selected in its place. The
  // stored choice isn't changed: when the window gets narrower than 992, the leaderboard is
  // selected again.
  return (
    <div ref={container} className={styles.container}>
      <Tabs<GameTab>
        className={styles.tabs}
        label={game.name}
        selected={isLeaderboardBeside && selectedTab === 'leaderboard' ? 'teams' : selectedTab}
        onChange={choose}
        tabs={[
          ...(isLeaderboardBeside ? [] : [leaderboard]),
          {
            id: 'teams',
            label: t(`${rosterTypeOf(game)}s`),
            content: <GameOverview game={game} />,
          },
          {
            id: 'standings',
            label: t('standings'),
            content: (
              <section aria-label={t('standings')}>
                <StandingsView />
              </section>
            ),
          },
          { id: 'rules', label: t('rules'), content: <GameRules game={game} /> },
          { id: 'scoring', label: t('scoring'), content: <GameScoring game={game} /> },
        ]}
      />
    </div>
  );
}

export const LeaderboardBeside = ({ game }: { game: PageGame }) =>
  useIsLeaderboardBeside() && <LeaderboardColumn game={game} />;

/**
 * A component of its own, so that the scroll effect runs when the column appears, also if the
 * window becomes wide later.
 */
function LeaderboardColumn({ game }: { game: PageGame }) {
  const list = useRef<HTMLElement>(null);
  useRestoredScroll(list);
  return (
    <aside ref={list} className={styles.beside}>
      <GameLeaderboard game={game} />
    </aside>
  );
}

/** In pixels from the top of the leaderboard. */
const leaderboardScroll = pageExtra('placeBeside', 0);

/** Restores the scroll position after "back", as browsers do for the page itself. */
function useRestoredScroll(list: RefObject<HTMLElement | null>) {
  useEffect(() => {
    const element = list.current;
    if (!element) return;
    let savedPosition = currentExtra(leaderboardScroll);
    // The list is often too short at first, so the position is set when the content has grown
    // enough. For a saved 600 in a column 500 high, that is at a scroll height of 1100. A saved 0
    // needs nothing.
    const growth = new ResizeObserver(() => {
      if (savedPosition && element.scrollHeight - element.clientHeight >= savedPosition)
        element.scrollTop = savedPosition;
    });
    // The children are observed because the column's own box needn't change when its content
    // grows.
    for (const content of element.children) growth.observe(content);
    const savePosition = () => {
      // Any scroll ends the restoring, also the one that it causes itself. Otherwise content that
      // loads later would pull the user back.
      savedPosition = 0;
      setExtra(leaderboardScroll, element.scrollTop);
    };
    element.addEventListener('scroll', savePosition, { passive: true });
    return () => {
      growth.disconnect();
      element.removeEventListener('scroll', savePosition);
    };
  }, [list]);
}
