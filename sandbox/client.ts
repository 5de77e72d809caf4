// For tests: starts a sandbox, changes its data, and controls it by its requests.
import type { Fault, Received } from './controls';
import type { Mail } from './seed/accounts';
import { type SandboxOptions, startSandbox } from './server';
import type { SeasonWorld } from './world';

type RunningSandbox = Awaited<ReturnType<typeof startSandbox>>;

export class Sandbox {
  private readonly server: RunningSandbox;
  private constructor(server: RunningSandbox) {
    this.server = server;
  }

  static start = async (options?: SandboxOptions) => new Sandbox(await startSandbox(options));

  /** Throws if the app or the sandbox has broken the back ends' contract. */
  stop = () => this.server.stop();

  get url() {
    return this.server.url;
  }

  /** The back ends' data. Tests change it as other users or devices would. */
  get world() {
    return this.server.controls.world;
  }

  /** The current season of the first competition. */
  get season() {
    return this.world.seasons.get('motorsport/2026') as SeasonWorld;
  }

  private async callControl<Result = unknown>(method: string, control: string, body?: object): Promise<Result> {
    const response = await fetch(`${this.url}/sandbox/${control}`, { method, body: body && JSON.stringify(body) });
    if (!response.ok) throw new Error(`${method} ${control}: ${await response.text()}`);
    return (await response.json()) as Result;
  }

  fail = (fault: Fault) => this.callControl('POST', 'faults', fault);
  clearFaults = () => this.callControl('DELETE', 'faults');
  /** Lets all requests go on that faults hold. */
  release = () => this.callControl('POST', 'release');
  setClock = (now: Date) => this.callControl('POST', 'clock', { now: now.toISOString() });
  /** Sets the clock to `hours` after a weekend's deadline. The sixth weekend is the next one when the sandbox starts. */
  setClockAfterLock = (hours: number, weekendNumber = 6) => {
    const lock = this.season.periods[weekendNumber - 1]?.starts_at ?? '';
    return this.setClock(new Date(Date.parse(lock) + hours * 3_600_000));
  };
  passDays = (days: number) => this.callControl('POST', 'clock', { days });
  setRemoteSettings = (values: Record<string, string>) => this.callControl('POST', 'settings', values);
  push = (message: Record<string, string>) => this.callControl('POST', 'push', message);
  mails = () => this.callControl<Mail[]>('GET', 'mails');
  requests = () => this.callControl<Received[]>('GET', 'requests');
}
