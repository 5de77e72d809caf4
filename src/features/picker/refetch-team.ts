// Asks what has become of the team: another device may have changed it, and a save that nobody has answered may have arrived.
import type { StoreApi } from 'zustand';
import { operate, readAgain } from '../../foundation/use-store';
import { scopeOf } from './saved-team';
import type { TeamPickerController } from './team-picker';

type Picker = StoreApi<TeamPickerController>;

const wantedBy = ({ getState }: Picker) => {
  const { task } = getState();
  const { type, gamePeriodId, slot } = task;
  return { ...scopeOf(task), type, gamePeriodId, slot };
};

const wait = (time: number) => new Promise<false>((done) => setTimeout(done, time, false));

/**
 * The picker knows then what the back end has said. After a failure, whoever still looks at the team sees it once there is an answer. Not
 * earlier: a browser opens few connections, and a question that hangs keeps one of them from the next.
 */
async function fetchTeam(picker: Picker): Promise<true> {
  const wanted = wantedBy(picker);
  const saved = await operate('latestRoster', wanted).catch((failure) => {
    void readAgain('roster', wanted);
    throw failure;
  });
  const { refresh, task } = picker.getState();
  if (saved) refresh({ ...task, saved });
  return true;
}

/** Resolves to whether the back end has answered within so many milliseconds. */
export const refetchTeam = (picker: Picker, timeout = 4000): Promise<boolean> =>
  Promise.race([fetchTeam(picker), wait(timeout)]).catch(() => false);

/** In milliseconds. A tunnel may end and a connection may be dead, so it is asked several times; but nobody is kept for long. */
const deadlineAttempts = { at: [0, 3000, 7000, 12_000], timeout: 20_000 };

/** The same for the last time that it matters, once nothing can be saved any more. The first answer ends it. */
export async function refetchTeamAtDeadline(picker: Picker): Promise<void> {
  let hasEnded = false;
  const questions = deadlineAttempts.at.map(async (time) => {
    await wait(time);
    return hasEnded || fetchTeam(picker);
  });
  await Promise.race([Promise.any(questions), wait(deadlineAttempts.timeout)]).catch(() => false);
  hasEnded = true;
}
