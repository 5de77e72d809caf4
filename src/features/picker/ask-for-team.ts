// Asks what has become of the team: another device may have changed it, and a save that nobody has answered may have arrived.
import type { StoreApi } from 'zustand';
import type { Roster } from '../../data/reads';
import { operate, readAgain, readAgainWithin } from '../../foundation/use-store';
import { isArrived, type TeamPickerController } from './team-picker';

type Picker = StoreApi<TeamPickerController>;

const wantedBy = ({ getState }: Picker) => {
  const { season, type, gamePeriodId, slot } = getState().task;
  return { competitionUuid: season.competitionUuid, seasonUuid: season.uuid, type, gamePeriodId, slot };
};

function learn({ getState }: Picker, saved: Roster | undefined) {
  const { refresh, task } = getState();
  if (saved) refresh({ ...task, saved });
}

/** In milliseconds. A slow network must not hold a save up for long. */
const BEFORE_SAVE = 1500;

/** What another device has made of the team, as far as the back end says so at once. */
export async function lookBeforeSave(picker: Picker): Promise<void> {
  const latest = await readAgainWithin('roster', wantedBy(picker), BEFORE_SAVE);
  learn(picker, latest?.rows[0]);
}

/** Resolves to whether the back end has answered within so many milliseconds. The picker knows then what it said. */
export async function askForTeam(picker: Picker, patience = 4000): Promise<boolean> {
  const answer = operate('latestRoster', wantedBy(picker)).then((saved) => ({ saved }));
  const late = new Promise<undefined>((done) => setTimeout(done, patience));
  const latest = await Promise.race([answer, late]).catch(() => undefined);
  learn(picker, latest?.saved);
  return latest !== undefined;
}

/** Nobody waits for this answer, but whoever still looks at the team then sees it. */
export const keepAsking = (picker: Picker) => void readAgain('roster', wantedBy(picker));

/** In milliseconds. A tunnel may end and a connection may be dead, so it is asked again; but nobody is kept for longer than that. */
const lastQuestions = { each: 6000, until: 10_000, all: 20_000, pause: 1000 };

/** The same for the last time that it matters, once nothing can be saved any more. */
export async function askAtDeadline(picker: Picker): Promise<void> {
  const { each, until, all, pause } = lastQuestions;
  const begun = performance.now();
  const passed = () => performance.now() - begun;
  for (;;) {
    const isLast = passed() > until;
    const isAnswered = await askForTeam(picker, isLast ? all - passed() : each);
    if (isAnswered || isArrived(picker.getState())) return;
    if (isLast) return keepAsking(picker);
    await new Promise((done) => setTimeout(done, pause));
  }
}
