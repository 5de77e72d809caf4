// Saves a swap: each team by itself, all at once. If one fails, the others are still saved.
import type { Roster } from '../../data/reads';
import type { SeasonScope } from '../../data/remote';
import { operate, refetchList, refetchWithin } from '../../foundation/store/use-store';
import { isUnanswered } from '../../shared/errors';
import { areSubstitutionsCounted } from '../../shared/substitutions';
import type { ShownPlayer } from '../players';
import { hasPlayer, type QuickSwapModel, swappableSlots, swappedRoster } from './quick-swap-model';
import type { TeamsRef } from './quick-swap-state';

export interface SwapOutcome {
  slot: number;
  /** Why the team wasn't changed, if it wasn't. */
  error?: unknown;
}

/** The team has changed since the user saw what the swap would do. */
export class ChangedElsewhere extends Error {}

/** A team can't be saved without a turbo player. */
export class MissingTurbo extends Error {}

/** A save was sent, but it is unknown whether it arrived. */
export class UnconfirmedSwap extends Error {}

type Swap = Pick<QuickSwapModel, 'season'> & {
  out: ShownPlayer;
  into: ShownPlayer;
  nameOf: (team: Roster) => string;
};

async function applyQuickSwapToRoster(team: Roster, { season, out, into, nameOf }: Swap) {
  const { competitionUuid, seasonUuid } = team;
  const saved = { ...team, name: nameOf(team) };
  const substitution = { playerInId: into.id, playerOutId: out.id };
  await operate('saveRoster', {
    competitionUuid,
    seasonUuid,
    draft: swappedRoster(saved, out, into),
    saved,
    substitutions: areSubstitutionsCounted(team.type, season) ? [substitution] : [],
  });
}

const isSwapped = (team: Roster | undefined, { out, into }: Pick<Swap, 'out' | 'into'>) =>
  team !== undefined && hasPlayer(team, into) && !hasPlayer(team, out);

/** Refetches the teams: a save may have arrived though the back end failed or didn't answer. */
async function recheckOutcomes(
  outcomes: SwapOutcome[],
  swap: Swap,
  rosterArgs: SeasonScope & TeamsRef,
): Promise<SwapOutcome[]> {
  const latestTeams = await refetchWithin('rosters', rosterArgs);
  return outcomes.map((outcome) => {
    const { slot, error } = outcome;
    const team = latestTeams?.rows.find((one) => one.slot === slot);
    if (!error || isSwapped(team, swap)) return { slot };
    return !latestTeams && isUnanswered(error) ? { slot, error: new UnconfirmedSwap() } : outcome;
  });
}

/** Refetches the teams first: a save sends the whole team, and would undo what another device has changed. */
export async function runQuickSwap(slots: readonly number[], swap: Swap, rosterArgs: SeasonScope & TeamsRef) {
  const { rows: teams, error } = await refetchList('rosters', rosterArgs);
  const swappable = swappableSlots({ season: swap.season, teams, players: [swap.out, swap.into] });
  const swapIn = async (slot: number): Promise<void> => {
    if (error) throw error;
    const team = teams.find((one) => one.slot === slot);
    if (isSwapped(team, swap)) return; // an earlier save may have arrived
    if (!team || !swappable.includes(slot)) throw new ChangedElsewhere();
    if (!team.turboPlayerId) throw new MissingTurbo();
    await applyQuickSwapToRoster(team, swap);
  };
  const outcomeOf = (slot: number): Promise<SwapOutcome> =>
    swapIn(slot).then(
      () => ({ slot }),
      (reason: unknown) => ({ slot, error: reason }),
    );
  const outcomes = await Promise.all(slots.map(outcomeOf));
  return !error && outcomes.some((outcome) => outcome.error) ? recheckOutcomes(outcomes, swap, rosterArgs) : outcomes;
}
