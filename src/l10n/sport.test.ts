/*
 * Checks the words that `sportRulesFor` gives for each sport, and the booster explanations built
 * for the same competitions. The competitions differ only in their ids, which decide the record of
 * words. Most tests read English; those in other languages load the texts first. Server codes
 * without words are tested too, since they must still give a readable label.
 */
import { expect, test } from 'vitest';
import { boosterInfoText } from './booster-info';
import { loadLanguage } from './catalogues';
import { sportRulesFor } from './sport';

/**
 * The order matters: the first test lists its expected rows in the same order. "zud" is the id
 * that turns the words for cars into those for motorcycles, and "Motorsport" with a capital is no
 * known sport, so it gets the shared words.
 */
const competitions = {
  motorcycles: { uuid: 'zud', sportUuid: 'motorsport' },
  cars: { uuid: 'cars', sportUuid: 'motorsport' },
  football: { uuid: 'league', sportUuid: 'football' },
  basketball: { uuid: 'nba', sportUuid: 'basketball' },
  unknownSport: { uuid: 'other', sportUuid: 'Motorsport' },
};
const { motorcycles, cars, football, basketball, unknownSport } = competitions;
const english = (competition: typeof cars) => sportRulesFor('en', competition);

test('each sport names its boosters and players', () => {
  const words = Object.values(competitions).map((competition) => {
    const sport = english(competition);
    return [
      sport.boosterAbbreviation('mega'),
      sport.boosterAbbreviation('turbo'),
      sport.boosterName('mega'),
      sport.playersWord,
    ];
  });
  expect(words).toEqual([
    ['MR', 'TR', 'Mega Rider', 'Riders'],
    ['MD', 'TD', 'Mega Driver', 'Drivers'],
    ['SC', 'C', 'Super Captain', 'Players'],
    ['MVP', 'SP', 'Most Valuable Player', 'Players'],
    ['MP', 'TP', 'Mega Player', 'Players'],
  ]);
});

// Football has no positions of its own, so the server's "Pilot" stays.
test('a position the server calls "driver" is a rider where motorcycles race', () => {
  const driver = { slug: 'driver', name: 'Pilot', abbreviation: 'PI' };
  const all = { slug: 'all', name: 'All Positions', abbreviation: 'All' };
  expect(english(motorcycles).positionFilterName(driver)).toBe('Riders');
  expect(english(motorcycles).positionAbbreviation(driver)).toBe('RI');
  expect(english(cars).positionFilterName(driver)).toBe('Drivers');
  expect(english(football).positionFilterName(driver)).toBe('Pilot');
  expect(english(cars).positionLabel(all)).toBe('All Positions');
  // "constructor" is also an inherited property of every object. Without the check for own keys,
  // the unknown sport would find that function instead of falling back to "Garage".
  const garage = { slug: 'constructor', name: 'Garage', abbreviation: 'GA' };
  expect([cars, unknownSport].map((competition) => english(competition).positionLabel(garage))).toEqual([
    'Team',
    'Garage',
  ]);
});

test('words follow the language', async () => {
  await Promise.all([loadLanguage('de'), loadLanguage('es')]);
  expect(sportRulesFor('de', cars).gamePeriodWord).toBe('Rennwoche');
  // Football has no period of its own and takes the shared one, while cars replace it.
  expect(sportRulesFor('de', football).gamePeriodWord).toBe('Spielwoche');
  expect(sportRulesFor('es', cars).sessionName('race')).toBe('Carrera');
  // This word isn't in the catalogue: it comes from the record itself, which holds it in five
  // languages.
  expect(sportRulesFor('es', cars).sessionName('practice_2')).toBe('Entrenamiento 2');
  expect(sportRulesFor('es', cars).boosterTooltip('wildcard', 20)).toMatch(/Comodín.*20/);
});

test('every streak has a name, also one without words of its own', () => {
  expect(english(cars).streakName('sprint_qualifying')).toBe('Brakko®');
  expect(english(cars).streakProgressLabel('race', true)).toBe('Upcoming Tirrel®');
  // "fast_lap" has no words in any sport. Cars add "Streak" to the name and shorten it to two
  // letters; football, with plain streaks, shows the bare name.
  expect(english(cars).streakName('fast_lap')).toBe('Fast Lap Streak');
  expect(english(cars).streakAbbreviation('fast_lap')).toBe('FA');
  expect(english(football).streakName('fast_lap')).toBe('Fast Lap');
  expect(english(football).scoringKindLabel('clean_sheet')).toBe('Clean Sheet');
  expect(english(basketball).streakProgressLabel('goal', false)).toBe('Goal');
});

test('a report has a title for its kind, else the one that the server has sent', () => {
  const report = (type: string, isOverall = false) => ({ type, title: 'From the server', isOverall });
  expect(english(cars).summaryReportTitle(report('top_brakkos_by_position'))).toBe('Top Brakko®');
  expect(english(football).summaryReportTitle(report('top_brakkos_by_position'))).toBe('From the server');
  // The title is put together from the plural of the sport's booster, so the same report would
  // speak of drivers for cars.
  expect(english(motorcycles).summaryReportTitle(report('mega_player_boosters_played'))).toBe('Mega Riders Played');
  expect(english(football).summaryReportTitle(report('team_of_the_week_with_mega_player_booster', true))).toBe(
    'Team of the Season with Super Captain',
  );
});

test('a fixture is labelled by its session or its teams', () => {
  const match = {
    name: 'Final',
    type: 'gameweek',
    homeTeamScore: 102,
    awayTeamScore: 99,
    homeTeam: { abbreviation: 'H' },
    awayTeam: { abbreviation: 'A' },
  };
  // The scores stand next to the "v", so the second team is written score first, whichever team
  // that is.
  expect(english(basketball).fixtureLabel(match, { showAwayTeamFirst: true })).toBe('A 99 v 102 H');
  expect(english(basketball).fixtureLabel(match, { showAwayTeamFirst: false })).toBe('H 102 v 99 A');
  // Without both teams there is no match to write out, and the fixture's own name is used.
  expect(english(unknownSport).fixtureLabel({ ...match, awayTeam: null }, { showAwayTeamFirst: true })).toBe('Final');
  // Cars have sessions, so the type decides and the teams are ignored.
  expect(english(cars).fixtureLabel({ ...match, type: 'qualifying' }, { showAwayTeamFirst: true })).toBe('Qualifying');
});

test('a booster is explained with its own numbers', async () => {
  const mega = { type: 'mega' as const, value: 3, threshold: 0 };
  const turbo = { type: 'turbo' as const, value: 2, threshold: 1901 };
  const [first] = boosterInfoText(mega, motorcycles, { language: 'en' });
  expect(first).toContain('by the selected rider by 3x, including');
  // The same booster gets another opening when one has been used and another is to come.
  const used = boosterInfoText(mega, motorcycles, { language: 'en', isAnotherToCome: true });
  expect(used[0]).toMatch(/^You’ve already used your first Mega Rider booster/);
  expect(boosterInfoText(turbo, cars, { language: 'en' })[1]).toContain('less than $20.0m and');
  // Loaded here as well, so that this test also passes when run alone.
  await loadLanguage('de');
  const german = boosterInfoText(turbo, cars, { language: 'de' });
  expect(german[1]).toMatch(/^In jeder Rennwoche .* weniger als \$20,0m kosten/);
});
