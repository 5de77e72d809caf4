// Every read of the store by its name. The page takes its types from here.
import { accountReads } from './account-reads';
import { calendarReads } from './calendar-reads';
import { choiceReads } from './choice-reads';
import { favouriteReads } from './favourite-reads';
import { firstReads } from './first-reads';
import { leaderboardReads } from './leaderboard-reads';
import { oneGameReads } from './one-game-reads';
import { playerReads } from './player-reads';
import type { StoreRead } from './read';
import { rosterReads } from './roster-reads';
import { summaryReads } from './summary-reads';

export const reads = {
  ...firstReads,
  ...accountReads,
  ...calendarReads,
  ...choiceReads,
  ...favouriteReads,
  ...leaderboardReads,
  ...oneGameReads,
  ...playerReads,
  ...rosterReads,
  ...summaryReads,
};

type Reads = typeof reads;
export type ReadName = keyof Reads;
export type ReadArgs<Name extends ReadName> = Reads[Name] extends StoreRead<infer Args, unknown> ? Args : never;
export type ReadRow<Name extends ReadName> = Reads[Name] extends StoreRead<never, infer Row> ? Row : never;

/** The team of a user, with its players, boosters, slot and season; a `Team` is a constructor. */
export type Roster = ReadRow<'roster'>;
export type PickedPlayer = Roster['pickedPlayers'][number];
