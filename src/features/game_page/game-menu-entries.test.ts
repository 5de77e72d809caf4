/*
 * Checks the whole menu of a league for different viewers. Each case lays a few fields over the
 * same base league, builds the entries and flattens them to one line of action names, with "|" for
 * a divider and a heading as its text. Comparing that line covers order, grouping and missing
 * entries at once, so a new entry in the menu changes several expectations.
 */
import { expect, test } from 'vitest';
import { appText } from '../../l10n';
import type { PageGame } from './game-actions';
import { gameMenuEntries } from './game-menu-entries';

/**
 * Two entrants keep `delete` out of the creator's menu, and the case of the only entrant lowers
 * this to 1. The cast is needed because just the fields that matter to the menu are given.
 */
const league = { type: 'league', creatorId: '12', entrantsCount: 2, code: 'GRID1', isGlobal: false } as PageGame;
const visitor = { userId: '123', canEnter: true, hasShareSheet: true };
/**
 * The id differs from `creatorId` '12' by a suffix and must still count as the creator's. The
 * visitor's '123' also begins with '12' but must not, so comparing by prefix would fail these
 * cases.
 */
const creator = { ...visitor, userId: '12-x' };

const cases: [who: string, game: Partial<PageGame>, viewer: typeof visitor, offered: string][] = [
  ['a visitor', {}, visitor, 'rosters | share | copyCode | report'],
  ['the creator', {}, creator, 'settings | rosters | share | copyCode | report'],
  ['the only entrant', { entrantsCount: 1 }, creator, 'settings | rosters | share | copyCode | report | delete'],
  ['a visitor once the season is over', {}, { ...visitor, canEnter: false }, 'share | copyCode | report'],
  ["a visitor of a country's league", { countryId: 'GB' }, visitor, 'changeCountry | share'],
  [
    "a visitor of a country's league that is closed",
    { countryId: 'GB', externalUrl: 'https://example.com' },
    { ...visitor, canEnter: false },
    'openExternalUrl | share',
  ],
  ["a visitor of a team's league", { teamId: '1', externalUrl: 'javascript:alert(1)' }, visitor, 'changeTeam | share'],
  ['a visitor of the global league', { isGlobal: true }, visitor, 'share'],
  [
    'a browser without a share sheet',
    { isGlobal: true },
    { ...visitor, hasShareSheet: false },
    'Share League copyLink shareEmail shareFacebook shareX shareWhatsApp',
  ],
];

test.each(cases)('the menu of a league for %s', (_, game, viewer, expected) => {
  const entries = gameMenuEntries(appText('en'), { ...league, ...game }, viewer);
  const names = entries.map((entry) => (entry === 'divider' ? '|' : 'heading' in entry ? entry.heading : entry.value));
  expect(names.join(' ')).toBe(expected);
});
