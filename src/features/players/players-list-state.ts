// The filters, search and sort of a list of players. The list, its filters and its toolbar share one state:
// <ScreenScope of={playersListState}> … </ScreenScope>.
import { screenState } from '../../foundation/screen-state';
import type { Team } from '../../models/team';
import type { PlayerSort } from '../../shared/player-list';

export type PriceRange = readonly [lowest: number, highest: number];
type ListedTeam = Pick<Team, 'id' | 'name'>;

interface PlayersListState {
  /** Undefined for all positions. */
  pitchPosition: string | undefined;
  /** In hundredths; undefined for all prices. */
  pricesRange: PriceRange | undefined;
  selectedTeams: readonly ListedTeam[];
  searchTerm: string;
  sort: PlayerSort;
  /** How many players the list has found; undefined until it is first loaded. */
  playersCount: number | undefined;

  setPitchPosition: (id: string | undefined) => void;
  /** For another place of a team. Clears the search, which would hide the players for it. */
  resetToPosition: (pitchPosition: string | undefined) => void;
  setPricesRange: (range: PriceRange | undefined) => void;
  setTeamSelected: (team: ListedTeam, isSelected: boolean) => void;
  setSearchTerm: (text: string) => void;
  setSort: (sort: PlayerSort) => void;
  setPlayersCount: (count: number) => void;
  /** Keeps the position and the search. */
  clearFilters: () => void;
  /** Clears the search, too. */
  reset: () => void;
}

const unfiltered = { pricesRange: undefined, selectedTeams: [] };

export const playersListState = screenState<PlayersListState>((set) => ({
  ...unfiltered,
  pitchPosition: undefined,
  searchTerm: '',
  sort: { field: 'price', direction: 'desc' },
  playersCount: undefined,

  setPitchPosition: (pitchPosition) => set({ pitchPosition }),
  resetToPosition: (pitchPosition) => set({ pitchPosition, searchTerm: '' }),
  setPricesRange: (pricesRange) => set({ pricesRange }),
  setTeamSelected: (team, isSelected) =>
    set(({ selectedTeams }) => {
      const others = selectedTeams.filter(({ id }) => id !== team.id);
      return { selectedTeams: isSelected ? [...others, { id: team.id, name: team.name }] : others };
    }),
  setSearchTerm: (searchTerm) => set({ searchTerm }),
  setSort: (sort) => set({ sort }),
  setPlayersCount: (playersCount) => set({ playersCount }),
  clearFilters: () => set(unfiltered),
  reset: () => set({ ...unfiltered, searchTerm: '' }),
}));

type Filters = Pick<PlayersListState, 'pricesRange' | 'selectedTeams'>;

export const hasFilters = ({ pricesRange, selectedTeams }: Filters) =>
  pricesRange !== undefined || selectedTeams.length > 0;

export type PlayersQuery = ReturnType<typeof queryOf>;

/** What decides on the rows of the list. */
export const queryOf = ({ pitchPosition, pricesRange, selectedTeams, searchTerm, sort }: PlayersListState) => ({
  pitchPosition,
  pricesRange,
  selectedTeams,
  searchTerm,
  sort,
});
