/*
 * Renders the team tables with made-up teams for football, basketball and basketball split by
 * conference. The standings are computed from the position in the list, and the last team gets
 * none, so the row without a standing can be seen too.
 */
import type { Samples } from '../../ui/kit/samples';
import { TeamStandingsTables } from './standings-teams';

/**
 * Paired with `names` by index, so a new name needs a colour at the same place.
 */
const colours = ['#1f4e9c', '#c8102e', '#00706b', '#9c4600', '#6c3bd1', '#1d7a46'];
const names = ['Harbour', 'Summit', 'Lakeside', 'Ironbridge', 'Meadow', 'Northgate'];
const teams = names.map((shortName, index) => ({
  id: String(index),
  shortName,
  abbreviation: shortName.slice(0, 3).toUpperCase(),
  primaryColor: colours[index] ?? '',
  onPrimaryColor: '#ffffff',
}));

/** The last team hasn't played yet. */
const standings = teams.slice(0, -1).map((team, index) => ({
  team,
  group: index % 2 ? 'western' : 'eastern',
  wins: 50 - 7 * index,
  defeats: 32 + 7 * index,
  percentage: (50 - 7 * index) / 82,
  points: 72.6 - 8.34 * index,
}));
/**
 * With no group on any standing, `conferencesOf` returns a single table, ranked #01 to #06.
 */
const ungrouped = standings.map((standing) => ({ ...standing, group: null }));

/**
 * The third sample yields three tables: eastern with three teams, western with two, and an
 * untitled one for the team without a standing.
 */
export default {
  title: 'Standings',
  rows: [
    ['Football', <TeamStandingsTables key="0" sport="football" standings={ungrouped} teams={teams} />, 'wide'],
    ['Basketball', <TeamStandingsTables key="1" sport="basketball" standings={ungrouped} teams={teams} />, 'wide'],
    ['By conference', <TeamStandingsTables key="2" sport="basketball" standings={standings} teams={teams} />, 'wide'],
  ],
} satisfies Samples;
