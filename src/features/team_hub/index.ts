export { pickingDisabledTitle, showTeamPickingDisabled } from './picking-disabled';
export { RosterMenu } from './roster-menu';
export { RosterNameForm } from './roster-name-form';
export { RosterSlotBadge } from './roster-slot-badge';
