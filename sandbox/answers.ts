// What the game back end's routes share: a request's season and user, refusals, and lists. The account service uses the lists, too.
import type { Answer, SandboxRequest } from './http';
import { markMalformed } from './malformed-items';
import type { Period } from './seed/periods';
import type { GameUser } from './seed/users';
import { type SeasonWorld, seasonKey, type World } from './world';

type Route = (request: SandboxRequest, world: World) => Answer | Promise<Answer>;

/** `errors` has messages for the fields of a form. */
export const refuse = (status: number, error: string, errors?: Record<string, string[]>): Answer => ({
  status,
  body: { error_code: status, error, ...(errors && { errors }) },
});
/** Refuses a request about a team. */
export const refuseTeam = (title: string): Answer => ({ status: 422, body: { errors: [{ title: [title] }] } });
export const notFound = refuse(404, 'Not Found');
export const notVerified = refuse(401, 'User has not got free play access');

export const inSeason =
  (answer: (request: SandboxRequest, season: SeasonWorld, world: World) => Answer | Promise<Answer>): Route =>
  (request, world) => {
    const { competition = '', season = '' } = request.params;
    const seasonWorld = world.seasons.get(seasonKey(competition, season));
    return seasonWorld ? answer(request, seasonWorld, world) : notFound;
  };

/** The user whose token a request has. Undefined without one, and once the token has expired. */
export function userOf({ headers }: SandboxRequest, { tokens, tokenEnds, users, now }: World): GameUser | undefined {
  const token = String(headers['x-auth-token']);
  if ((tokenEnds.get(token) ?? now) < now) return undefined;
  const id = tokens.get(token);
  return users.find((user) => user.external_id === id);
}

/** Refuses anonymous requests. */
export const forUser = (
  answer: (request: SandboxRequest, season: SeasonWorld, user: GameUser, world: World) => Answer | Promise<Answer>,
) =>
  inSeason((request, season, world) => {
    const user = userOf(request, world);
    return user ? answer(request, season, user, world) : refuse(401, 'Unauthorized');
  });

/** Both ids of a user in one text, by which requests and replies name users. */
export const globalIdOf = ({ external_id, id }: Pick<GameUser, 'external_id' | 'id'>) => `${external_id}-${id}`;

/**
 * Adds null to a list, and for each of `invalidValues` a copy of the first item with these values. Real services, too, send empty or far
 * too long texts and unknown kinds, so every screen has to cope with them.
 */
export const withMalformedItems = <Item extends object>(
  items: readonly Item[],
  ...invalidValues: { [Key in keyof Item]?: unknown }[]
): unknown[] => [
  ...items,
  null,
  ...invalidValues.map((values, index) => markMalformed({ ...items[0], id: 9001 + index, ...values })),
];

/** A game period as it is sent. Its end is known only to the sandbox. */
export const periodReply = ({ ends_at: _, ...period }: Period) => period;

/** For searches, which ignore accents and capitals. */
export const toPlainLetters = (text: string) => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();

export function pageOf<Item>(items: readonly Item[], query: URLSearchParams) {
  const size = Math.min(Number(query.get('per_page') ?? 25), 100);
  const start = (Number(query.get('page') ?? 1) - 1) * size;
  return items.slice(start, start + size);
}
