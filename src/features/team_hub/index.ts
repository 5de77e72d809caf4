export { type Hub, hubTabsFor, useHubTab } from './hub-tabs';
export { pickingDisabledTitle, showTeamPickingDisabled } from './picking-disabled';
export { RosterCards } from './roster-cards';
export { RosterHubPanel, RosterHubTabs } from './roster-hub-tabs';
export { RosterMenu } from './roster-menu';
export { RosterNameForm } from './roster-name-form';
export { RosterSlotBadge } from './roster-slot-badge';
export { RostersPage } from './rosters-page';
