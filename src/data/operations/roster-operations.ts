// Saving and naming teams, what users like, and who they are in the game.
import { eq } from 'drizzle-orm';
import { favouritePlayerBody, favouritePlayers, favouriteTeamBody } from '../../models/favourite';
import { type RosterDraft, renamedRoster, rosterBody, type Substitution, savedRoster } from '../../models/roster-save';
import { type UserChange, userBody } from '../../models/user';
import type { Save } from '../calls/game-call';
import { gameCalls } from '../calls/game-calls';
import { fetchList } from '../fetch-list';
import { fetchLiveScores } from '../live-scores';
import type { SeasonScope } from '../remote';
import { save, thenFetch } from '../save';
import { operation } from './operation';

export interface SaveRosterArgs extends SeasonScope {
  draft: RosterDraft;
  /** The team as it was before the changes; absent for a new one. */
  saved?: RosterDraft;
  substitutions?: readonly Substitution[];
  captcha?: Save['captcha'];
}

export interface RenameRosterArgs extends SeasonScope {
  roster: Pick<RosterDraft, 'userId' | 'slot' | 'type'> & { id: string };
  name: string;
}

export const rosterOperations = {
  /** For a game period that runs. Gives after how many seconds to ask again, if the back end says so. */
  updateLiveScores: operation(fetchLiveScores),
  saveRoster: operation(async (args: SaveRosterArgs, services) => {
    const { draft, saved, substitutions, captcha, competitionUuid, seasonUuid } = args;
    const season = { competitionUuid, seasonUuid };
    const body = rosterBody(draft, saved, substitutions);
    const call = gameCalls.saveRoster({ ...season, id: draft.id, body, captcha });
    await save(services, { ...call, reader: (reply, context) => savedRoster(draft, reply, context) });
    const user_global_id = `${draft.userId}-${draft.userExternalId}`;
    const query = { slot: draft.slot, user_global_id, to_game_period_id: draft.gamePeriodId };
    thenFetch(
      services,
      fetchList(services, gameCalls.boosters(season)),
      fetchList(services, gameCalls.activities({ ...season, query })),
    );
  }),
  renameRoster: operation(async ({ roster, name, ...season }: RenameRosterArgs, services) => {
    const call = gameCalls.renameRoster({ ...season, id: roster.id, name });
    await save(services, { ...call, reader: (_, context) => renamedRoster(roster, name, context) });
  }),
  followPlayer: operation(async ({ playerId, ...season }: SeasonScope & { playerId: string }, services) => {
    await save(services, gameCalls.followPlayer({ ...season, body: favouritePlayerBody({ playerId }) }));
  }),
  unfollowPlayer: operation(async ({ id, ...season }: SeasonScope & { id: string }, services) => {
    await save(services, gameCalls.unfollowPlayer({ ...season, id }), (write, own) =>
      write.delete(favouritePlayers, own, eq(favouritePlayers.id, id)),
    );
  }),
  saveGameUser: operation(async ({ user, ...season }: SeasonScope & { user: UserChange }, services) => {
    await save(services, gameCalls.saveUser({ ...season, id: user.id, body: userBody(user) }));
  }),
  saveFavouriteTeam: operation(async ({ teamId, ...season }: SeasonScope & { teamId: string }, services) => {
    await save(services, gameCalls.saveFavouriteTeam({ ...season, body: favouriteTeamBody({ teamId }) }));
  }),
};
