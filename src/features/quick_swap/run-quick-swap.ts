// Saves a swap: each team by itself, all at the same time. One that fails doesn't keep the others.
import type { SeasonScope } from '../../data/remote';
import { operate, readAgain } from '../../foundation/use-store';
import { areSubstitutionsCounted } from '../../shared/substitutions';
import type { ShownPlayer } from '../players';
import { hasPlayer, type QuickSwapModel, type SwapTeam, swappableSlots, swappedRoster } from './quick-swap-model';
import type { SwapTask } from './quick-swap-state';

export interface SwapOutcome {
  slot: number;
  /** Why the team wasn't changed, if it wasn't. */
  error?: unknown;
}

/** Something has happened to the team since its user saw what the swap would do. */
export class ChangedElsewhere extends Error {}

type Swap = Pick<QuickSwapModel, 'season'> & {
  out: ShownPlayer;
  into: ShownPlayer;
  nameOf: (team: SwapTeam) => string;
};

async function applyQuickSwapToRoster(team: SwapTeam, { season, out, into, nameOf }: Swap) {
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

/** A team is saved whole, so the back end is first asked for what another device may have made of it. */
export async function runQuickSwap(slots: readonly number[], swap: Swap, about: SeasonScope & SwapTask) {
  const { rows: teams, error } = await readAgain('rosters', about);
  const swappable = swappableSlots({ season: swap.season, teams, players: [swap.out, swap.into] });
  const swapIn = async (slot: number): Promise<void> => {
    if (error) throw error;
    const team = teams.find((one) => one.slot === slot);
    const isDone = team && hasPlayer(team, swap.into) && !hasPlayer(team, swap.out); // by a save that was never answered
    if (isDone) return;
    if (!team || !swappable.includes(slot)) throw new ChangedElsewhere();
    await applyQuickSwapToRoster(team, swap);
  };
  const outcomeOf = (slot: number): Promise<SwapOutcome> =>
    swapIn(slot).then(
      () => ({ slot }),
      (reason: unknown) => ({ slot, error: reason }),
    );
  const outcomes = await Promise.all(slots.map(outcomeOf));
  if (outcomes.some((outcome) => outcome.error)) void readAgain('rosters', about); // what nobody has answered may have arrived
  return outcomes;
}
