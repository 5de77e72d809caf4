// Finds the page of a game, a team or a menu entry, seen from the current page:
// `goTo(gamePage('edit', game))`, `goTo(entryEditor('lineup', 2, { period }))`, `goTo(menuTarget('my-games'))`.
import type { Game } from '../../models/game';
import type { GamePeriod } from '../../models/game-period';
import type { Season } from '../../models/season';
import { now } from '../../shared/clock';
import { isUpcoming } from '../../shared/game-period-status';
import { OVERALL } from '../../shared/rosters';
import { competitionScope, LOADING, openPeriodId } from '../season/scope';
import type { Params } from './address';
import { currentLocation, type NavigateOptions, navigate, type Target } from './navigation';
import type { Visit } from './redirects';
import { type EditMode, isRouteName, lobbyTypeOf, type RouteName } from './routes';

/** What a destination depends on. */
export interface Here {
  location: Pick<Visit, 'name' | 'params' | 'query'> | undefined;
  season: Season | undefined;
}
export type Destination = (here: Here) => [RouteName, Target] | undefined;

export async function goTo(destination: Destination, extra?: Target['extra'], options?: NavigateOptions) {
  const found = destination({ location: currentLocation(), season: competitionScope.getState().season });
  if (found) await navigate(found[0], { ...found[1], extra }, options);
}

type OpenGame = Pick<Game, 'type' | 'id'> &
  Partial<Pick<Game, 'slug' | 'status' | 'competitionUuid' | 'seasonUuid'>> & { isEntered?: boolean };

const ownSeason = ({ competitionUuid, seasonUuid }: Partial<OpenGame>): Params => ({
  ...(competitionUuid && { competition: competitionUuid }),
  ...(seasonUuid && { season: seasonUuid }),
});

const createPages = /^(create-game|lobby\/(game\/)?create)$/;

/** A game opens under "my games" if the user has entered or just created it, or comes from there; else under the lobby. */
export const gamePage =
  (mode: 'view' | 'edit', game: OpenGame): Destination =>
  ({ location }) => {
    const from = location?.name ?? '';
    const isMine = game.isEntered || from.startsWith('my-games') || createPages.test(from);
    const params = {
      lobbyType: lobbyTypeOf(game.type),
      gameStatus: location?.params.gameStatus ?? game.status ?? 'upcoming',
      gameType: game.type,
      gameUid: game.slug ?? game.id,
      ...ownSeason(game),
    };
    const page = isMine ? 'my-games/game' : 'lobby/game';
    return [mode === 'edit' ? `${page}/edit` : page, { params }];
  };

/** The menu and a new game lead to the current season, whichever one the page shows. */
const currentSeason: Params = { season: LOADING };

/** The page that creates a game, in the list where the user is. */
export const newGamePage: Destination = ({ location }) => {
  const list = /^(lobby|my-games)\b/.exec(location?.name ?? '')?.[0];
  const name = `${list}/create`;
  return [isRouteName(name) ? name : 'create-game', { params: currentSeason }];
};

interface EntryOptions {
  mode?: EditMode;
  period?: Pick<GamePeriod, 'id' | 'parentId' | 'state'>;
  /** The tab that is open at first. */
  details?: string;
}

/** A team's editor: under the game or list where the user is, else under the list of all teams of its type. */
export const entryEditor =
  (type: 'team' | 'lineup', slot: number, { mode, period, details }: EntryOptions = {}): Destination =>
  ({ location, season }) => {
    if (!season) return undefined;
    const openedMode = mode ?? modeFor(period, season);
    const isOverall = period?.id === OVERALL && openedMode !== 'view'; // a team is picked for one period, and read for the whole season
    const periodId = isOverall ? openPeriodId(season) : period?.id;
    const parentId = isOverall ? undefined : period?.parentId;
    const tab = details ?? location?.query.details;
    const query = {
      ...(parentId && periodId ? { period: parentId, slate: periodId } : periodId && { period: periodId }),
      ...(tab && { details: tab }),
    };
    return [editorName(type, openedMode, location?.name), { params: { slot: String(slot) }, query }];
  };

function modeFor(period: EntryOptions['period'], season: Season): EditMode {
  if (!period) return 'create';
  if (period.id === OVERALL) return season.isFinished ? 'view' : 'edit';
  return isUpcoming(period) ? 'edit' : 'view';
}

function editorName(type: 'team' | 'lineup', mode: EditMode, from = ''): RouteName {
  const list = from.replace(/\/(team|lineup)\/(view|edit|create)$/, '');
  return [list, `${type}s`].map((parent) => `${parent}/${type}/${mode}`).find(isRouteName) ?? 'index';
}

/** The ids of the menu's entries are names of routes. */
export const menuTarget =
  (id: RouteName): Destination =>
  ({ season }) => {
    if (id !== 'my-games') return [id, { params: currentSeason }];
    const isBeforeSeason = season && season.startsAt.getTime() > now();
    return [
      id,
      { params: { ...currentSeason, lobbyType: 'all', gameStatus: isBeforeSeason ? 'upcoming' : 'started' } },
    ];
  };

/** `ids` are the routes of a menu entry and its sub-menu; "index-lobby" leads to "lobby". */
export const isMenuItemSelected = (ids: readonly string[], currentRoute: string | undefined) =>
  ids.some((id) => id.replace(/^index-/, '') === currentRoute);
