// The game back end's profiles and favourites of users.
import { bodyFields } from './account-answers';
import { currentPeriod } from './advance';
import { forUser, globalIdOf, notFound, refuse, userOf } from './answers';
import { moveToLeagues } from './country-and-team-leagues';
import type { Answer, Routes, SandboxRequest } from './http';
import { budgetOf, teamsIn, totalOf, worthOf } from './picked-teams';
import type { GameUser } from './seed/users';
import type { SeasonWorld, World } from './world';

/**
 * This route has no season in its path, so it finds the user with `userOf` and refuses by itself.
 * `global_id` is added to the answer only, not to the stored user.
 */
const currentUser = (request: SandboxRequest, world: World): Answer => {
  const user = userOf(request, world);
  return user ? { body: { user: { ...user, global_id: globalIdOf(user) } } } : refuse(401, 'Unauthorized');
};

/** A request for a season gets the user's teams instead of the favourite competitions. */
function profile(season: SeasonWorld, world: World, { favourite_competitions: _, ...user }: GameUser) {
  const period = currentPeriod(season);
  const teams = teamsIn(season, user, period);
  // Makes an object with a key per team: teams in slots 1 and 3 give `slot_1` and `slot_3`. A slot
  // without a team has no key.
  const bySlot = <Value>(value: (team: (typeof teams)[number]) => Value) =>
    Object.fromEntries(teams.map((team) => [`slot_${team.slot}`, value(team)]));
  return {
    ...user,
    global_id: globalIdOf(user),
    next_picked_teams_info: {},
    current_picked_teams_info: bySlot(({ id, slot, name }) => ({ global_id: String(id), slot, team_name: name })),
    picked_team_score_totals: bySlot(({ slot }) => totalOf(season, world, user.external_id, slot).score),
    picked_team_score_totals_minus_live_scores: bySlot(
      ({ slot }) => totalOf(season, world, user.external_id, slot).scoreBefore,
    ),
    last_week_team_values: bySlot((team) => ({
      team_value: worthOf(season, team.picks, period),
      total_budget: budgetOf(season, team, period),
    })),
    historical_picked_teams_info: {},
  };
}

const showUser = forUser((_, season, user, world) => ({ body: { user: profile(season, world, user) } }));

/**
 * The only keys that `saveUser` copies from a request. Anything else in the body, such as
 * `external_id`, is ignored, which matters because that id links the user to the account, the
 * picked teams and the favourites.
 */
const editableFields = [
  'username',
  'locale',
  'sign_in_country_iso',
  'z1_aroziri_email_consent',
  'seen_z1_aroziri_email_consent',
] as const;

const saveUser = forUser((request, season, user, world) => {
  // Users can change only themselves. The id of somebody else is answered as if it didn't exist.
  if (request.params.id !== user.external_id) return notFound;
  const changes = bodyFields(request, 'user');
  // Leaving out the user's own entry lets a form send an unchanged name. The check comes before
  // any assignment, so a refused request changes nothing, not even the other fields.
  const isTaken = world.users.some((one) => one !== user && one.username === changes.username);
  if (isTaken) return refuse(422, 'Unprocessable Entity', { username: ['has already been taken'] });
  // Fields that are absent or null keep their old value. `false` passes, so a consent can be
  // withdrawn.
  const changedKeys = editableFields.filter((key) => changes[key] !== undefined && changes[key] !== null);
  // Must be read before `Object.assign`, which changes this same user object.
  const oldCountry = user.sign_in_country_iso;
  Object.assign(user, Object.fromEntries(changedKeys.map((key) => [key, changes[key]])));
  // The country belongs to the user and not to a season, so the leagues of all seasons follow it.
  // A favourite team moves the user in the requested season only.
  if (user.sign_in_country_iso !== oldCountry)
    for (const one of world.seasons.values()) moveToLeagues(one, user, 'country', user.sign_in_country_iso);
  return { body: { user: profile(season, world, user) } };
});

/**
 * The favourite is kept by competition and user, like "motorsport:u1". Without one the result is
 * undefined, which `saveFavouriteTeam` and the GET route rely on.
 */
const favouriteTeam = ({ competition }: SeasonWorld, world: World, user: GameUser) => {
  const id = world.favouriteTeams.get(`${competition}:${user.external_id}`);
  return id && { global_id: `${competition}-${user.id}`, user_global_id: globalIdOf(user), team: { id } };
};

/** A POST is only for the first favourite team, a PUT only for a change. */
const saveFavouriteTeam = (isFirst: boolean) =>
  forUser((request, season, user, world) => {
    // A missing or unreadable id becomes NaN, which equals no team's id and so ends in `notFound`
    // below.
    const id = Number(bodyFields(request, 'favourite_team').team_id);
    const hasFavourite = favouriteTeam(season, world, user) !== undefined;
    // The two flags are equal in just the cases to refuse: a POST when there is a favourite
    // already, and a PUT when there is none.
    if (isFirst === hasFavourite || !season.teams.some((team) => team.id === id)) return notFound;
    // Stored before the answer is built, because `favouriteTeam` reads it back from the map.
    world.favouriteTeams.set(`${season.competition}:${user.external_id}`, id);
    moveToLeagues(season, user, 'team', String(id));
    return { status: isFirst ? 201 : 200, body: { favourite_team: favouriteTeam(season, world, user) } };
  });

/**
 * The set is stored even when it is new, so that what the POST route adds to it is kept. Each
 * season has its own sets.
 */
const followedIds = ({ starredPlayers }: SeasonWorld, { external_id }: GameUser) => {
  const followed = starredPlayers.get(external_id) ?? new Set();
  starredPlayers.set(external_id, followed);
  return followed;
};

/** Adds or removes a favourite competition. */
const markCompetition =
  (slugOf: (request: SandboxRequest) => string | null | undefined, isFavourite: boolean) =>
  (request: SandboxRequest, world: World): Answer => {
    const user = userOf(request, world);
    const slug = slugOf(request);
    if (!user) return refuse(401, 'Unauthorized');
    // Covers a slug missing from the query as well as one that belongs to no competition.
    if (!slug || !world.competitions.some((one) => one.slug === slug)) return notFound;
    // The slug is taken out in both cases, then put back at the end when adding. Marking a
    // competition twice therefore leaves one entry, and removing one that wasn't marked still
    // succeeds.
    const others = user.favourite_competitions.filter(({ competition }) => competition.slug !== slug);
    user.favourite_competitions = isFavourite ? [...others, { competition: { slug } }] : others;
    return { status: isFavourite ? 201 : 204 };
  };

const root = '/game/:competition/:season';

export const userRoutes: Routes<World> = {
  'GET /game/users': currentUser,
  [`GET ${root}/users`]: showUser,
  [`PUT ${root}/users/:id`]: saveUser,
  'POST /game/favourite_competitions': markCompetition(({ query }) => query.get('competition_slug'), true),
  'DELETE /game/favourite_competitions/:slug': markCompetition(({ params }) => params.slug, false),

  [`GET ${root}/favourite_teams/current`]: forUser((_, season, user, world) => {
    const favourite = favouriteTeam(season, world, user);
    return favourite ? { body: { favourite_team: favourite } } : notFound;
  }),
  [`POST ${root}/favourite_teams`]: saveFavouriteTeam(true),
  [`PUT ${root}/favourite_teams/current`]: saveFavouriteTeam(false),
  [`POST ${root}/teams/:id/user_team_marketing_consents`]: forUser(({ params }, { teams }, user) => {
    if (!teams.some(({ id }) => String(id) === params.id)) return notFound;
    // The consent is one flag on the user; the team's id is checked but not stored with it.
    user.consented_to_favourite_team = true;
    return { status: 201, body: {} };
  }),

  [`GET ${root}/starred_players`]: forUser((_, season, user) => ({
    body: { data: [...followedIds(season, user)].map((player_id) => ({ player_id })) },
  })),
  [`POST ${root}/starred_players`]: forUser((request, season, user) => {
    const player_id = Number(bodyFields(request).player_id);
    if (!season.players.some(({ id }) => id === player_id)) return notFound;
    // A set ignores duplicates, so following a player again changes nothing and is answered with
    // 201 too.
    followedIds(season, user).add(player_id);
    return { status: 201, body: { player_id } };
  }),
  /** The id begins with the player's, like "3:motorsport:2026:u1". */
  [`DELETE ${root}/starred_players/:id`]: forUser(({ params }, season, user) =>
    followedIds(season, user).delete(Number(params.id?.split(':')[0])) ? { status: 204 } : notFound,
  ),
};
