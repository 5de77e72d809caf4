// `RosterHubTabs` switches between a team and what there is to know about it; `RosterHubPanel` is what a tab shows. Each is
// fetched when it is first opened.
import { gameKindLabel, useText } from '../../l10n';
import { part } from '../../ui/kit/part';
import { HeaderTabs } from '../../ui/shell/header-tabs';
import type { HubPanelProps } from './hub-panel';
import { type Hub, type HubTab, hubTabsFor, openHubTab, useHubTab } from './hub-tabs';

export function RosterHubTabs(hub: Hub) {
  const t = useText();
  const tabs = hubTabsFor(hub);
  const selected = useHubTab(tabs);
  const label = (tab: HubTab) => (tab === 'team' ? gameKindLabel(t, hub.type) : t(tab));
  if (!selected || tabs.length < 2) return null;
  return (
    <HeaderTabs
      label={gameKindLabel(t, hub.type)}
      tabs={tabs.map((id) => ({ id, label: label(id) }))}
      selected={selected}
      onSelect={openHubTab}
    />
  );
}

const panels: { [Tab in HubTab]?: ReturnType<typeof part<HubPanelProps>> } = {
  stats: part(async () => (await import('./stats-tab')).RosterStatsTab),
  points: part(async () => (await import('./points-tab')).PointsTab),
  games: part(async () => (await import('./games-tab')).RosterGamesGrid),
  activity: part(async () => (await import('./activity-log')).ActivityLogTab),
};

export function RosterHubPanel({ tab, ...props }: HubPanelProps & { tab: HubTab }) {
  const Panel = panels[tab];
  return Panel && <Panel {...props} />;
}

/** What was done with a team up to its game period, for whoever looks at it in a game. */
export const ActivityPeriods = part(async () => (await import('./activity-periods')).ActivityPeriods);
