/*
 * Checks which tabs `hubTabsFor` gives, and in which order, by changing some options of a saved
 * team for each case.
 */
import { expect, test } from 'vitest';
import { type HubTabsOptions, hubTabsFor } from './hub-tabs';

const savedTeamHub: HubTabsOptions = { type: 'team', isOverall: false, isNew: false, teamTab: 'team' };

test.each<[string, Partial<HubTabsOptions>, string]>([
  ['a team', {}, 'team stats points games activity'],
  ['a team over the season', { isOverall: true }, 'team stats games activity'],
  ['a lineup', { type: 'lineup' }, 'team points games'],
  ['a new team', { isNew: true }, 'team'],
  ['a new team in a wide window', { isNew: true, teamTab: 'players' }, 'players'],
  ['a past lineup in a wide window', { type: 'lineup', teamTab: undefined }, 'points games'],
])('%s has its tabs', (_, hub, tabs) => {
  // The case is spread last, so an explicit `teamTab: undefined` overrides the default and removes
  // the first tab.
  expect(hubTabsFor({ ...savedTeamHub, ...hub }).join(' ')).toBe(tabs);
});
