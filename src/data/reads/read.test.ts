import { expect, test } from 'vitest';
import type { GameFilter, LobbySectionKey } from '../../shared/game-filters';
import { testServices } from '../test-services';
import { gameReads } from './game-reads';
import { fetchKey } from './read';

const scope = { competitionUuid: 'motorsport', seasonUuid: '2026' };
const upcoming = { type: 'all', status: 'upcoming' } as const;

test('a fetch serves who asks for the same, in whatever order, and nobody else', async () => {
  const { services } = await testServices();
  const keyOf = (filter: GameFilter) => fetchKey('foundGames', gameReads.foundGames, { ...scope, ...filter }, services);
  const sectionOf = (section: LobbySectionKey, season = scope) =>
    fetchKey('lobbySection', gameReads.lobbySection, { ...season, section, ...upcoming }, services);
  const bound = { id: '5', order: 1 };
  expect(keyOf({ categories: ['teams', 'countries'] })).toBe(keyOf({ categories: ['countries', 'teams'] }));
  expect(keyOf({ fromPeriod: bound })).not.toBe(keyOf({ toPeriod: bound }));
  expect(sectionOf('prized')).toBe(sectionOf('mostPopular'));
  expect(sectionOf('prized')).not.toBe(sectionOf('prized', { ...scope, seasonUuid: '2025' }));
});
