// The tabs of a team's page, and the open one, which "back" restores and an address can name.
import { useQuery } from '../../foundation/navigation/navigation';
import { pageExtra, setExtra, useExtra } from '../../foundation/navigation/page-extra';

/** In a wide window, the team is beside the tabs, and "players" replaces "team". */
export type HubTab = 'team' | 'players' | 'stats' | 'points' | 'games' | 'activity';

export interface HubTabsOptions {
  type: 'team' | 'lineup';
  /** The page is about the whole season. */
  isOverall: boolean;
  /** The team isn't saved yet. */
  isNew: boolean;
  /** The first tab: the team, or in a wide window the players to pick. Undefined there if the team can only be viewed. */
  teamTab?: 'team' | 'players';
}

export function hubTabsFor({ type, isOverall, isNew, teamTab }: HubTabsOptions): HubTab[] {
  const isTeam = type === 'team';
  const hasTab = { stats: isTeam, points: !isOverall, games: true, activity: isTeam };
  const otherTabs = (Object.keys(hasTab) as (keyof typeof hasTab)[]).filter((tab) => !isNew && hasTab[tab]);
  return teamTab ? [teamTab, ...otherTabs] : otherTabs;
}

const openTab = pageExtra<string | undefined>('hubTab', undefined);

/** The open tab: the first one if the chosen one isn't among `tabs`. */
export function useHubTab(tabs: readonly HubTab[]): HubTab | undefined {
  const requested = useQuery().details;
  const chosenTab = useExtra(openTab) ?? requested;
  return tabs.find((tab) => tab === chosenTab) ?? tabs[0];
}

export function openHubTab(tab: HubTab) {
  setExtra(openTab, tab);
  scrollTo(0, 0);
}
