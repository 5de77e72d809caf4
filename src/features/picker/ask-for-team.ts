// Asks what has become of the team: another device may have changed it, and a save that nobody has answered may have arrived.
import type { StoreApi } from 'zustand';
import { operate, readAgain } from '../../foundation/use-store';
import type { TeamPickerController } from './team-picker';

type Picker = StoreApi<TeamPickerController>;

const wantedBy = ({ getState }: Picker) => {
  const { season, type, gamePeriodId, slot } = getState().task;
  return { competitionUuid: season.competitionUuid, seasonUuid: season.uuid, type, gamePeriodId, slot };
};

const pass = (time: number) => new Promise<false>((done) => setTimeout(done, time, false));

/** The picker knows then what the back end has said. */
async function ask(picker: Picker): Promise<true> {
  const saved = await operate('latestRoster', wantedBy(picker));
  const { refresh, task } = picker.getState();
  if (saved) refresh({ ...task, saved });
  return true;
}

/** Resolves to whether the back end has answered within so many milliseconds. */
export const askForTeam = (picker: Picker, patience = 4000): Promise<boolean> =>
  Promise.race([ask(picker), pass(patience)]).catch(() => false);

/** Nobody waits for this answer, but whoever still looks at the team then sees it. */
export const keepAsking = (picker: Picker) => void readAgain('roster', wantedBy(picker));

/** In milliseconds. A tunnel may end and a connection may be dead, so it is asked several times; but nobody is kept for long. */
const lastQuestions = { at: [0, 3000, 7000, 12_000], patience: 20_000 };

/** The same for the last time that it matters, once nothing can be saved any more. The first answer ends it. */
export async function askAtDeadline(picker: Picker): Promise<void> {
  let isOver = false;
  const questions = lastQuestions.at.map(async (time) => {
    await pass(time);
    return isOver || ask(picker);
  });
  const isAnswered = await Promise.race([Promise.any(questions), pass(lastQuestions.patience)]).catch(() => false);
  isOver = true;
  if (!isAnswered) keepAsking(picker);
}
