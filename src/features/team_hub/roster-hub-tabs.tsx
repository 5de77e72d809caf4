// `RosterHubTabs` are the tabs of a team's page. A tab's code is loaded when it is first opened.
import { gameKindLabel, useText } from '../../l10n';
import { lazyComponent } from '../../ui/kit/lazy-component';
import { HeaderTabs } from '../../ui/shell/header-tabs';
import type { HubPanelProps } from './hub-panel';
import { type HubTab, openHubTab } from './hub-tabs';

interface RosterHubTabsProps {
  type: 'team' | 'lineup';
  tabs: readonly HubTab[];
  selected: HubTab | undefined;
}

export function RosterHubTabs({ type, tabs, selected }: RosterHubTabsProps) {
  const t = useText();
  const label = (tab: HubTab) => (tab === 'team' ? gameKindLabel(t, type) : t(tab));
  if (!selected || tabs.length < 2) return null;
  return (
    <HeaderTabs
      label={gameKindLabel(t, type)}
      tabs={tabs.map((id) => ({ id, label: label(id) }))}
      selected={selected}
      onSelect={openHubTab}
    />
  );
}

/** The content of the tabs. `team_page` adds the games, since this feature can't import the lobby. */
export const hubPanels = {
  stats: lazyComponent<HubPanelProps>(async () => (await import('./stats-tab')).RosterStatsTab),
  points: lazyComponent<HubPanelProps>(async () => (await import('./points-tab')).PointsTab),
  activity: lazyComponent<HubPanelProps>(async () => (await import('./activity-log')).ActivityLogTab),
};

/** What was done with a team up to its game period. Leaderboards show it for the user's own teams. */
export const ActivityPeriods = lazyComponent(async () => (await import('./activity-periods')).ActivityPeriods);
