// Which tabs a team's page has, and which of them is open: "back" finds it again, and an address can name it.
import { useQuery } from '../../foundation/navigation';
import { pageExtra, setExtra, useExtra } from '../../foundation/page-extra';

/** The team itself or the players to fill it with, then what there is to know about it. */
export type HubTab = 'team' | 'players' | 'stats' | 'points' | 'games' | 'activity';

export interface Hub {
  type: 'team' | 'lineup';
  /** The page is about the whole season. */
  isOverall: boolean;
  /** The team isn't saved yet. */
  isNew: boolean;
  /** Left out where the team stands beside the tabs, and nobody picks players for it. */
  first?: 'team' | 'players';
}

export function hubTabsFor({ type, isOverall, isNew, first }: Hub): HubTab[] {
  const isTeam = type === 'team';
  const about = { stats: isTeam, points: !isOverall, games: true, activity: isTeam };
  const offered = (Object.keys(about) as (keyof typeof about)[]).filter((tab) => !isNew && about[tab]);
  return first ? [first, ...offered] : offered;
}

const openTab = pageExtra<string | undefined>('hubTab', undefined);

/** The first one, where the chosen one isn't offered. */
export function useHubTab(tabs: readonly HubTab[]): HubTab | undefined {
  const requested = useQuery().details;
  const chosen = useExtra(openTab) ?? requested;
  return tabs.find((tab) => tab === chosen) ?? tabs[0];
}

export function openHubTab(tab: HubTab) {
  setExtra(openTab, tab);
  scrollTo(0, 0);
}
