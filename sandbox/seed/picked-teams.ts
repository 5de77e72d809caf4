// The teams of the first two accounts. Each began with the season, and has been changed since.
import { pickTeam, type TeamDraft, teamOf, validateTeam } from '../picked-teams';
import { Random } from '../random';
import type { SeasonWorld } from '../world';
import type { Period } from './periods';
import { DRIVER_USER, RIVAL_USER } from './users';

const HOUR = 3_600_000;

const driver = { id: 1, external_id: DRIVER_USER };
const rival = { id: 2, external_id: RIVAL_USER };
const teams = [
  { user: driver, slot: 1, name: 'Dana Dynamics' },
  { user: driver, slot: 2, name: 'Second Wind' },
  { user: rival, slot: 1, name: 'Riva Racing' },
];

/** How many players were swapped before the season's second, third … weekend. */
const swapCounts = [1, 0, 3, 0];
/**
 * Ids of weekends. The wildcard falls on the weekend with three swaps.
 */
const [MEGA_PERIOD, WILDCARD_PERIOD] = [3, 4];

/** Tries random teams until the rules allow one. Undefined if they allow none of 500. */
function findValidTeam(season: SeasonWorld, period: Period, suggest: () => TeamDraft): TeamDraft | undefined {
  for (let tries = 0; tries < 500; tries++) {
    const draft = suggest();
    // `validateTeam` returns something truthy for a team that breaks the rules, so a falsy result
    // means that the draft is valid.
    if (!validateTeam(season, draft, period)) return draft;
  }
  return undefined;
}

export function seedPickedTeams(season: SeasonWorld) {
  // All teams and weekends share this generator, so the order of the loops decides which draws
  // each team gets.
  const random = new Random(season.season.id);
  const announced = season.players.filter(({ first_name }) => first_name !== 'TBC');
  // Doesn't look at who is in the team already, so a draft can name a player twice. Whether it
  // passes is up to `validateTeam`.
  const playerFor = (position: number) =>
    random.pick(announced.filter(({ position_id }) => position_id === position)).id;
  // One entry for each place of a team, in the order of the positions. The turbo and mega picks
  // below rely on drivers coming first.
  const places = season.positions.flatMap(({ id, quantity }) =>
    Array.from({ length: quantity }, (_, index) => ({ position_id: id, slot: index + 1 })),
  );
  for (const owner of teams) {
    // The first weekend and one more for each swap count, five in all. They have to run in order,
    // because each team builds on the one picked before.
    for (const period of season.periods.slice(0, swapCounts.length + 1)) {
      const previousTeam = teamOf(season, owner.user.external_id, owner.slot, period);
      // Weekend 2 uses the first swap count. Without an earlier team every place is filled anew.
      const swapCount = previousTeam ? (swapCounts[period.id - 2] ?? 0) : places.length;
      const draft = findValidTeam(season, period, () => {
        const players = places.map((place, index) => {
          const playerBefore = previousTeam?.picks[index]?.player_id;
          // Moves the swapped places along from weekend to weekend. With seven places, weekend 4
          // swaps three: the indexes 3, 4 and 5. The draw may return the same player, so this is
          // the highest number of changes.
          const isChanged = (index + period.id) % places.length < swapCount;
          return { ...place, player_id: isChanged || !playerBefore ? playerFor(place.position_id) : playerBefore };
        });
        // The turbo stays with its player unless a swap has removed them. Then one of the first
        // five places, the drivers, gets it.
        const turbo =
          previousTeam && players.some(({ player_id }) => player_id === previousTeam.turbo)
            ? previousTeam.turbo
            : undefined;
        return {
          ...owner,
          players,
          turbo: turbo ?? (players[random.between(0, 4)]?.player_id as number),
          mega: period.id === MEGA_PERIOD ? (players[0]?.player_id ?? null) : null,
          wildcard: period.id === WILDCARD_PERIOD && owner.slot === 1,
        };
      });
      // If no valid draft was found, nothing is picked for this weekend. The pick is dated 20
      // hours before the lock, while teams can still be changed.
      if (draft) pickTeam(season, draft, period, new Date(Date.parse(period.starts_at) - 20 * HOUR).toISOString());
    }
  }
}
