// Making games, and changing those that one has made.
import { eq } from 'drizzle-orm';
import { select } from '../../models/entities';
import { type NewGame, toPayload } from '../../models/game';
import { type JsonObject, objectsOf, requiredText } from '../../models/json';
import { isCreatedBy } from '../../shared/games';
import { type GameCall, itemsOf } from '../calls/game-call';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import { fetchOwnEntries } from '../reads/one-game-reads';
import type { SeasonScope } from '../remote';
import { save, thenFetch } from '../save';
import type { Services } from '../services';
import { operation } from './operation';

/** What a game's creator decides. */
export type GameValues = Pick<
  NewGame,
  | 'format'
  | 'name'
  | 'isPublic'
  | 'isOneOnOne'
  | 'entriesLimit'
  | 'rostersLimit'
  | 'startGamePeriodId'
  | 'endGamePeriodId'
  | 'gamePeriodIds'
  | 'hasCustomLength'
  | 'avatarId'
  | 'coverId'
  | 'customAvatarUrl'
  | 'customCoverUrl'
> & { type?: 'league' | 'contest' };

export interface CreateGameArgs extends SeasonScope {
  game: GameValues & { type: 'league' | 'contest' };
  /** The creator's teams that enter it at once. */
  rosters: readonly { externalId: string; slot: number }[];
  /** It was sent before and nobody answered, so that it may be there. */
  isRepeated: boolean;
}

export interface SaveGameArgs extends SeasonScope {
  gameId: string;
  changes: GameValues;
}

interface UploadImageArgs extends SeasonScope {
  gameId: string;
  kind: 'avatar' | 'cover';
  file: File;
}

/** Enough to open its page. */
export interface SavedGame {
  id: string;
  slug: string | null;
}

async function send(services: Services, call: GameCall): Promise<SavedGame> {
  const [item] = objectsOf(itemsOf(call, await save(services, call)));
  if (!item) throw new TypeError('The reply of a save has no game');
  return { id: requiredText(item, 'id'), slug: item.slug ? String(item.slug) : null };
}

/** The id of the user's own game of that name, if the back end has it. */
async function idOfCreated({ game, ...args }: CreateGameArgs, services: Services): Promise<string | undefined> {
  const { competitionUuid, seasonUuid } = args;
  const call = gameCalls.games({ competitionUuid, seasonUuid, query: { mine: true } });
  const items = objectsOf(itemsOf(call, await fetchList(services, call)));
  const { userId } = services.user();
  const isIt = ({ name, user_external_id }: JsonObject) =>
    name === game.name && isCreatedBy({ creatorId: String(user_external_id) }, userId);
  const found = items.find(isIt);
  return found && requiredText(found, 'id');
}

export const gameSaveOperations = {
  createGame: operation(async (args: CreateGameArgs, services): Promise<SavedGame> => {
    const { game, rosters, isRepeated, ...season } = args;
    const id = isRepeated ? await idOfCreated(args, services) : undefined;
    const made = { ...season, ...game, countries: [], status: 'unknown', rostersCount: rosters.length };
    const call = gameCalls.saveGame({ ...season, id, body: toPayload(made) });
    const entering = {
      picked_team_global_ids: rosters.map(({ externalId }) => externalId),
      slots: rosters.map(({ slot }) => slot),
    };
    const body = { ...call.body, ...entering };
    const saved = await send(services, { ...call, body, options: { game: made }, isRepeatable: true });
    thenFetch(services, fetchOwnEntries(season, services)); // the reply doesn't have them
    return saved;
  }),
  /** What isn't among the changes stays as it is. */
  saveGame: operation(async ({ gameId, changes, ...season }: SaveGameArgs, services): Promise<SavedGame> => {
    const own = { ...season, ...services.user() };
    const [before] = await services.database.read(
      select('games', own, { where: ({ id }) => eq(id, gameId), limit: 1 }),
    );
    if (!before) throw new Error('The game is not known yet');
    const game = { ...before, ...changes };
    const call = gameCalls.saveGame({ ...season, id: gameId, body: toPayload(game, before) });
    return send(services, { ...call, options: { game }, isRepeatable: true });
  }),
  /** Takes the place of the prepared picture, which the game keeps. */
  uploadGameImage: operation(async ({ gameId, kind, file, ...season }: UploadImageArgs, services): Promise<void> => {
    const body = new FormData();
    body.append(`league[user_uploaded_${kind === 'cover' ? 'background' : 'avatar'}_image]`, file);
    await save(services, { ...gameCalls.uploadGameImage({ ...season, id: gameId, body }), isRepeatable: true });
  }),
};
