// The state of one quick swap: the chosen players, and whether it is being saved. The teams are read from the cache.
import { useMemo } from 'react';
import { screenStateFrom, useScreen } from '../../foundation/screen-state';
import { useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import { pricingDayOf } from '../../shared/rosters';
import type { ShownPlayer } from '../players';
import type { QuickSwapModel, SwapPlayers } from './quick-swap-model';

/** Stands for all the user's teams, or lineups, of a game period. */
export interface TeamsRef {
  type: 'team' | 'lineup';
  gamePeriodId: string;
}

interface QuickSwapState {
  teamsRef: TeamsRef;
  players: SwapPlayers;
  isSaving: boolean;
  /** 0 is the player to replace, 1 the replacement. */
  setSlot: (index: 0 | 1, player: ShownPlayer | null) => void;
}

export const noPlayers: SwapPlayers = [null, null];

export const quickSwap = screenStateFrom<QuickSwapState, Pick<QuickSwapState, 'teamsRef' | 'players'>>(
  (initialState) => (set) => ({
    ...initialState,
    isSaving: false,
    setSlot: (index, player) =>
      set(({ players: [out, into] }) => ({ players: index === 0 ? [player, into] : [out, player] })),
  }),
);

export function useSwapTeams({ type, gamePeriodId }: TeamsRef) {
  const scope = useSeasonScope();
  useStore('boosters', scope && { ...scope, slot: 1 }); // fetches the boosters of all slots, for the teams
  return useStore('rosters', scope && { ...scope, type, gamePeriodId });
}

/** The chosen players, at current prices. */
export function useChosenPlayers(): SwapPlayers {
  const scope = useSeasonScope();
  const gamePeriodId = useScreen(quickSwap, ({ teamsRef }) => pricingDayOf(teamsRef));
  const players = useScreen(quickSwap, (state) => state.players);
  const playerIds = players.flatMap((player) => player?.id ?? []);
  const latestPlayers = useStore('pickablePlayers', scope && { ...scope, gamePeriodId, playerIds }).rows;
  return useMemo(() => {
    const renew = (player: ShownPlayer | null) => latestPlayers.find(({ id }) => id === player?.id) ?? player;
    return [renew(players[0]), renew(players[1])];
  }, [players, latestPlayers]);
}

/** Undefined until the season is loaded. */
export function useQuickSwapModel(): QuickSwapModel | undefined {
  const season = useSeason();
  const players = useChosenPlayers();
  const teams = useSwapTeams(useScreen(quickSwap, (state) => state.teamsRef)).rows;
  return useMemo(() => season && { season, teams, players }, [season, teams, players]);
}
