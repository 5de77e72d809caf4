/*
 * Checks which parameters a filter turns into, and in which order. Each case is compared as one
 * line of text, so a parameter too many, missing or misplaced fails.
 */
import { expect, test } from 'vitest';
import { type GameFilter, gamesQuery } from './game-filters';

/**
 * Drops undefined values but keeps `false`, which is sent. A filter's own `status` would replace
 * "upcoming".
 */
const sentQuery = (filter: GameFilter) =>
  Object.entries(gamesQuery({ status: 'upcoming', ...filter }, 25))
    .filter(([, value]) => value !== undefined)
    .map(([key, value]) => `${key}=${value}`)
    .join(' ');

const page = 'page=1 per_page=25 statuses=upcoming sort_by=popularity:desc';
const withoutCategories = 'show_country_leagues=false show_team_leagues=false';

// A search drops even the type. Countries alone add the `only_` parameters, but an attribute takes
// their place. Entry kinds become numbers in the order chosen: 3|1.
test.each<[GameFilter, string]>([
  [{ type: 'all' }, `${page} ${withoutCategories}`],
  [{ type: 'league' }, `${page} league_contest_filter=league ${withoutCategories}`],
  [{ search: 'abc', type: 'league', categories: ['teams'], onlyInPlay: true }, `${page} search=abc`],
  [
    { categories: ['countries'] },
    `${page} show_country_leagues=true show_team_leagues=false only_country_leagues=true only_team_leagues=false`,
  ],
  [
    { categories: ['countries'], attributes: ['featured'] },
    `${page} show_country_leagues=true show_team_leagues=false attributes=featured`,
  ],
  [{ entryKinds: ['triple', 'single'] }, `${page} ${withoutCategories} limit_entries_to=3|1`],
  [
    { onlyInPlay: true, fromPeriod: { id: '5', order: 1 }, slateTypes: ['daily'], gamePeriodIds: ['9', '10'] },
    `${page} ${withoutCategories} only_in_play=true from_game_period_id=5 slate_types=daily game_period_ids=9|10`,
  ],
])('the filter %j is sent as "%s"', (filter, query) => {
  expect(sentQuery(filter)).toBe(query);
});
