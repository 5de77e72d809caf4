// The points of a running game period, for the players in the user's teams and for all others.
import { forUser } from './answers';
import type { Routes } from './http';
import { isRunning, teamOf } from './picked-teams';
import { eventReply } from './player-routes';
import { eventsSoFar, periodById, scoreOf } from './scores';
import type { Period } from './seed/periods';
import type { World } from './world';

/** Answers may lack the players who aren't in the user's teams. Here, those of every second weekend do, to try the app with both. */
const includesAllPlayers = ({ id, parent_game_period_id = id }: Period) => parent_game_period_id % 2 === 0;

export const liveRoutes: Routes<World> = {
  'GET /game/:competition/:season/live': forUser(({ query }, season, user, world) => {
    const period = periodById(season, query.get('game_period_id'));
    if (!period || !isRunning(period))
      return { body: { errors: [{ title: 'Cannot see stats while season is not locked' }] } };
    const events = eventsSoFar(season, world, period);
    const pointsOf = (player_id: number) => ({ player_id, score: scoreOf(events, player_id) });
    const slots = Array.from({ length: season.season.max_user_teams }, (_, index) => index + 1);
    const teams = slots.flatMap((slot) => {
      const ids = teamOf(season, user.external_id, slot, period)?.picks.map(({ player_id }) => player_id);
      const ownEvents = events.filter(({ player_id }) => ids?.includes(player_id)).map(eventReply);
      return ids ? [{ slot, ids, reply: { player_scores: ids.map(pointsOf), events: ownEvents } }] : [];
    });
    const others = season.players.filter(({ id }) => !teams.some(({ ids }) => ids.includes(id)));
    return {
      body: {
        live_stat: {
          closed: false,
          live_stats_polling_interval_seconds: season.season.live_stats_polling_interval_seconds,
          data: {
            team_data: Object.fromEntries(teams.map(({ slot, reply }) => [`slot_${slot}`, reply])),
            ...(includesAllPlayers(period) && { other_player_scores: others.map(({ id }) => pointsOf(id)) }),
          },
        },
      },
    };
  }),
};
