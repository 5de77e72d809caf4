// Picking, saving and naming teams.
import { type SeasonScope, seasonScopeOf } from '../../database/scope';
import { isPresent, type JsonObject, jsonToInt, objectsOf } from '../../models/json';
import type { Reader } from '../../models/reader';
import { type RosterDraft, renamedRoster, rosterBody, type Substitution, savedRoster } from '../../models/roster-save';
import { pricingDayOf } from '../../shared/rosters';
import { itemsOf, type Save } from '../calls/game-call';
import { gameCalls } from '../calls/game-calls';
import { ensurePlayers } from '../ensure-cached';
import { fetchAndStore, fetchShared } from '../fetch-and-store';
import { playerReads } from '../reads/player-reads';
import { load } from '../reads/read';
import { type RosterArgs, rosterReads } from '../reads/roster-reads';
import { loadGameUser } from '../reads/user-reads';
import { retryOnce } from '../retry-once';
import { fetchInBackground, save } from '../save';
import type { Services } from '../services';
import { operation } from './operation';

/** A new team may lack its user. */
type OwnDraft = Omit<RosterDraft, 'userId' | 'userExternalId'> &
  Partial<Pick<RosterDraft, 'userId' | 'userExternalId'>>;

interface SaveRosterArgs extends SeasonScope {
  draft: OwnDraft;
  /** The team as it was before the changes; absent for a new one. */
  saved?: OwnDraft;
  substitutions?: readonly Substitution[];
  captcha?: Save['captcha'];
}

interface RenameRosterArgs extends SeasonScope {
  roster: Pick<RosterDraft, 'userId' | 'slot' | 'type'> & { id: string };
  name: string;
}

/** The two ids of the signed-in user in the game. */
async function ownerOf(
  season: SeasonScope,
  services: Services,
): Promise<Pick<RosterDraft, 'userId' | 'userExternalId'>> {
  const user = await loadGameUser(season, services);
  if (!user) throw new Error('The user is not known yet');
  return { userId: user.id, userExternalId: user.externalId };
}

interface AutopickArgs extends SeasonScope {
  type: 'team' | 'lineup';
  slot: number;
  gamePeriodId: string;
  /** The empty places' positions, by their uuids. */
  positions: readonly string[];
  /** The ids of the players that the team has. */
  picked: readonly string[];
  /** In hundredths. */
  budget: number;
}

export const rosterOperations = {
  /** Lets the back end choose players for the empty places of a team. */
  autopick: operation(async (args: AutopickArgs, services) => {
    const { type, slot, gamePeriodId, positions, picked, budget, ...season } = args;
    const query = {
      autopick: true,
      empty_positions: positions,
      already_picked_player_ids: picked,
      budget_remaining: budget / 100,
      slot,
      game_period_id: gamePeriodId,
    };
    const day = pricingDayOf({ type, gamePeriodId });
    const call = gameCalls.autopick({ ...season, query });
    const reply = await fetchAndStore(services, day ? { ...call, reader: undefined } : call); // not stored: it may have the prices of that day
    const playerIds = objectsOf(itemsOf(call, reply)).map(({ id }) => String(id));
    await ensurePlayers(services, { ...season, day });
    const playersArgs = { ...season, gamePeriodId: day, playerIds };
    const players = await load(playerReads.pickablePlayers, playersArgs, services, 'localDataOnly');
    return playerIds.flatMap((id) => players.find((player) => player.id === id) ?? []);
  }),
  /** Refetches the team; undefined if there is none. A read could share the answer to a request from before a save. */
  latestRoster: operation(async (args: RosterArgs, services) => {
    const [roster] = await retryOnce(() => load(rosterReads.roster, args, services, 'neverUseCache'));
    return roster;
  }),
  /** Resolves to the saved team, and to the substitutions that are left this week, if the back end sends them. */
  saveRoster: operation(async (args: SaveRosterArgs, services) => {
    const { substitutions, captcha } = args;
    const season = seasonScopeOf(args);
    const { userId, userExternalId } = args.draft;
    const owner = userId && userExternalId ? { userId, userExternalId } : await ownerOf(season, services);
    const draft = { ...args.draft, ...owner };
    const body = rosterBody(draft, args.saved && { ...args.saved, ...owner }, substitutions);
    const call = gameCalls.saveRoster({ ...season, id: draft.id, body, captcha });
    const reader: Reader = (item, context) => savedRoster(draft, item, context);
    /** The reply may lack the team. A new one has to be refetched then, for its id. */
    const teamIn = (reply: unknown) => objectsOf(itemsOf(call, reply))[0] ?? {};
    const hasId = (team: JsonObject) => isPresent(draft.id ?? team.global_id ?? team.id);
    const items = (reply: unknown) => [teamIn(reply)].filter(hasId);
    const team = teamIn(await save(services, { ...call, items, reader }));
    const user_global_id = `${draft.userId}-${draft.userExternalId}`;
    const query = { slot: draft.slot, user_global_id, to_game_period_id: draft.gamePeriodId };
    const { slot, gamePeriodId } = draft;
    const type = draft.type === 'lineup' ? 'lineup' : 'team';
    fetchInBackground(services, fetchShared(services, gameCalls.boosters(season))); // several teams may be saved at the same time
    if (type === 'team')
      fetchInBackground(services, fetchAndStore(services, gameCalls.activities({ ...season, query })));
    const rosterArgs = { ...season, type, slot, gamePeriodId } as const;
    const [roster] = await load(
      rosterReads.roster,
      rosterArgs,
      services,
      hasId(team) ? 'localDataOnly' : 'neverUseCache',
    );
    if (!roster && !hasId(team)) throw new TypeError('The reply of a save has no team');
    return { roster, substitutionsLeft: jsonToInt(team.num_weekly_subs_remaining) ?? undefined };
  }),
  renameRoster: operation(async ({ roster, name, ...season }: RenameRosterArgs, services) => {
    const call = gameCalls.renameRoster({ ...season, id: roster.id, name });
    await save(services, { ...call, reader: (_, context) => renamedRoster(roster, name, context) });
  }),
};
