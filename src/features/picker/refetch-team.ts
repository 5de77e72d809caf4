// Refetches the team: another device may have changed it, or a save without an answer may have arrived.
import type { StoreApi } from 'zustand';
import { operate, refetchList } from '../../foundation/store/use-store';
import { scopeOf } from './saved-team';
import type { TeamPickerController } from './team-picker';

type Picker = StoreApi<TeamPickerController>;

const argumentsFor = ({ getState }: Picker) => {
  const { task } = getState();
  const { type, gamePeriodId, slot } = task;
  return { ...scopeOf(task), type, gamePeriodId, slot };
};

const wait = (time: number) => new Promise<false>((done) => setTimeout(done, time, false));

/**
 * Updates the picker with the team of the back end. After a failure, refetches the screen's own read of the team, too. Not earlier:
 * a browser opens few connections, and a request that hangs blocks one of them.
 */
async function fetchTeam(picker: Picker): Promise<true> {
  const args = argumentsFor(picker);
  const saved = await operate('latestRoster', args).catch((failure) => {
    void refetchList('roster', args);
    throw failure;
  });
  const { refresh, task } = picker.getState();
  if (saved) refresh({ ...task, saved });
  return true;
}

/** Resolves to whether the team was fetched within `timeout` milliseconds. */
export const refetchTeam = (picker: Picker, timeout = 4000): Promise<boolean> =>
  Promise.race([fetchTeam(picker), wait(timeout)]).catch(() => false);

/** In milliseconds. There are several attempts, since a connection may be dead or come back, but the user doesn't wait for long. */
const deadlineAttempts = { at: [0, 3000, 7000, 12_000], timeout: 20_000 };

/** Refetches the team after the deadline, when the user can't save again. Retries until the first answer. */
export async function refetchTeamAtDeadline(picker: Picker): Promise<void> {
  let hasEnded = false;
  const attempts = deadlineAttempts.at.map(async (time) => {
    await wait(time);
    return hasEnded || fetchTeam(picker);
  });
  await Promise.race([Promise.any(attempts), wait(deadlineAttempts.timeout)]).catch(() => false);
  hasEnded = true;
}
