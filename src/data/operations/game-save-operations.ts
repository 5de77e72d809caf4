// Creating games, and changing the user's own ones.
import { eq } from 'drizzle-orm';
import { select } from '../../models/entities';
import { type NewGame, toPayload } from '../../models/game';
import { type JsonObject, jsonToBoolean, jsonToDateTime, objectsOf, requiredText } from '../../models/json';
import { AdapterError } from '../../shared/errors';
import { isCreatedBy } from '../../shared/games';
import { type GameCall, itemsOf } from '../calls/game-call';
import { gameCalls } from '../calls/game-calls';
import { type AlsoWrite, fetchAndStore } from '../fetch-and-store';
import { fetchOwnEntries } from '../reads/game-reads';
import { rememberSlug } from '../reads/one-game-reads';
import type { SeasonScope } from '../remote';
import { fetchInBackground, save } from '../save';
import { saveGameEntries } from '../save-game-entries';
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

/** Earlier attempts to create a game. If they weren't answered, it may exist already. */
export interface EarlierAttempts {
  /** The time of the first attempt, in milliseconds. */
  since: number;
  /** The ids of the games that the user had then. */
  others: readonly string[];
  names: readonly string[];
}

interface ChosenTeams {
  /** The creator's teams that enter the game at once. */
  rosters: readonly { externalId: string; slot: number }[];
}

export interface CreateGameArgs extends SeasonScope, ChosenTeams {
  game: GameValues & { type: 'league' | 'contest' };
  earlierAttempts: EarlierAttempts;
}

interface SaveGameArgs extends SeasonScope {
  gameId: string;
  changes: GameValues;
}

interface UploadImageArgs extends SeasonScope {
  gameId: string;
  kind: 'avatar' | 'cover';
  file: File;
}

/** Enough to open the game's page. */
export interface SavedGame {
  id: string;
  slug: string | null;
}

const savedGameOf = (item: JsonObject): SavedGame => ({
  id: requiredText(item, 'id'),
  slug: item.slug ? String(item.slug) : null,
});

/** `earlierGame` has the values that the reply may lack. */
async function send(services: Services, call: GameCall, earlierGame?: SavedGame): Promise<SavedGame> {
  const { slug: uid, id } = earlierGame ?? {};
  const keepSlug: AlsoWrite = (write, season) => uid && id && rememberSlug(write, { ...season, uid }, id);
  const [reply] = objectsOf(itemsOf(call, await save(services, call, keepSlug)));
  return savedGameOf({ ...earlierGame, ...reply });
}

/** Between a phone's clock and the back end's. */
const MAX_CLOCK_DIFFERENCE_MS = 300_000;

/** Finds the game that an unanswered attempt has created. An older one of the same name doesn't count. */
async function findCreatedGame({ since, others, names }: EarlierAttempts, season: SeasonScope, services: Services) {
  const call = gameCalls.games({ ...season, query: { mine: true } });
  const items = objectsOf(itemsOf(call, await fetchAndStore(services, call)));
  const { userId } = services.user();
  return items.find(
    ({ id, name, user_external_id, created_at }) =>
      names.includes(String(name)) &&
      !others.includes(String(id)) &&
      isCreatedBy({ creatorId: String(user_external_id) }, userId) &&
      Number(jsonToDateTime(created_at)) > since - MAX_CLOCK_DIFFERENCE_MS,
  );
}

/** Since the first attempt, the user may have chosen other teams. If this fails, the game's page shows which ones are in. */
async function enterChosenTeams(gameId: string, { rosters, ...season }: SeasonScope & ChosenTeams, services: Services) {
  await fetchOwnEntries(season, services);
  const context = { ...season, ...services.user() };
  const entries = await services.database.read(
    select('gameEntries', context, { fields: ['slot'], where: (entry) => eq(entry.gameId, gameId) }),
  );
  const leave = entries.map(({ slot }) => slot).filter((slot) => !rosters.some((roster) => roster.slot === slot));
  await saveGameEntries({ ...season, gameId, enter: rosters, leave }, services);
}

async function create(
  { earlierAttempts, game, rosters, ...season }: CreateGameArgs,
  services: Services,
  existing?: JsonObject,
) {
  const status = jsonToBoolean(existing?.is_started) ? 'started' : 'unknown';
  const newGame = { ...season, ...game, countries: [], status, rostersCount: rosters.length };
  const earlierGame = existing && savedGameOf(existing);
  const call = gameCalls.saveGame({ ...season, id: earlierGame?.id, body: toPayload(newGame) });
  const enteringTeams = {
    picked_team_global_ids: rosters.map(({ externalId }) => externalId),
    slots: rosters.map(({ slot }) => slot),
  };
  const body = existing ? call.body : { ...call.body, ...enteringTeams };
  const saved = await send(services, { ...call, body, options: { game: newGame } }, earlierGame);
  if (existing) await enterChosenTeams(saved.id, { ...season, rosters }, services).catch(services.report);
  return saved;
}

export const gameSaveOperations = {
  createGame: operation(async (args: CreateGameArgs, services): Promise<SavedGame> => {
    const { earlierAttempts, game, rosters, ...season } = args;
    const existing = earlierAttempts.names.length
      ? await findCreatedGame(earlierAttempts, season, services)
      : undefined;
    const saved = await create(args, services, existing).catch(async (error: unknown) => {
      // Browsers repeat unanswered requests by themselves: then the game's own name is refused as taken. Or the game was accepted with an
      // empty answer.
      const mayExist = error instanceof AdapterError ? error.errors.name : error instanceof TypeError;
      const names = [...earlierAttempts.names, game.name ?? ''];
      const created = mayExist && !existing && (await findCreatedGame({ ...earlierAttempts, names }, season, services));
      if (!created) throw error;
      return create(args, services, created);
    });
    fetchInBackground(services, fetchOwnEntries(season, services)); // the reply doesn't have the entries
    return saved;
  }),
  /** Sends all other values as the cache has them, so the caller has to refetch the game first. */
  saveGame: operation(async ({ gameId, changes, ...season }: SaveGameArgs, services): Promise<SavedGame> => {
    const context = { ...season, ...services.user() };
    const [before] = await services.database.read(
      select('games', context, { where: ({ id }) => eq(id, gameId), limit: 1 }),
    );
    if (!before) throw new Error('The game is not known yet');
    const game = { ...before, ...changes };
    const call = gameCalls.saveGame({ ...season, id: gameId, body: toPayload(game, before) });
    const earlierGame = { id: gameId, slug: before.slug };
    const saved = await send(services, { ...call, options: { game } }, earlierGame);
    fetchInBackground(services, fetchOwnEntries(season, services)); // a change of the day or type may have removed entries
    return saved;
  }),
  /** The uploaded picture is shown in place of the built-in one, which the game keeps. */
  uploadGameImage: operation(async ({ gameId, kind, file, ...season }: UploadImageArgs, services): Promise<void> => {
    const body = new FormData();
    body.append(`league[user_uploaded_${kind === 'cover' ? 'background' : 'avatar'}_image]`, file);
    await save(services, gameCalls.uploadGameImage({ ...season, id: gameId, body }));
  }),
};
