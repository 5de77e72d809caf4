// `RosterHubPanel` is the content of a tab of a team's page, loaded when it is first opened.
import { lazyComponent } from '../../ui/kit/lazy-component';
import { type HubPanelProps, type HubTab, hubPanels } from '../team_hub';

const panels: { [Tab in HubTab]?: ReturnType<typeof lazyComponent<HubPanelProps>> } = {
  ...hubPanels,
  games: lazyComponent(async () => (await import('./games-tab')).RosterGamesGrid),
};

export function RosterHubPanel({ tab, ...props }: HubPanelProps & { tab: HubTab }) {
  const Panel = panels[tab];
  return Panel && <Panel {...props} />;
}
