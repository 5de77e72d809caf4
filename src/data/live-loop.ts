// Asks for the points of what runs now, over and over, as long as a screen shows them: ask, wait, ask again, one request at a time.
import { AdapterError, isNotLive } from '../shared/errors';
import type { LivePeriod } from '../shared/messages';
import { loadLater } from './load-later';
import type { Services } from './services';
import { DataStore } from './store';

/** In seconds. A browser's timer that is told to wait for weeks doesn't wait at all. */
const LONGEST_WAIT = 86_400;

export class LiveLoop {
  private readonly services: Services;
  private periods: readonly LivePeriod[] = [];
  /** In seconds. */
  private interval = 0;
  private inFront = true;
  private isPolling = false;
  /** The user, the connection or another screen came while a request was under way, which may have died with the old connection. */
  private retriesAtOnce = false;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(services: Services) {
    this.services = services;
  }

  /** What the screens show from now on; nothing stops it. A screen that shows what others did changes nothing, unless the loop is over. */
  follow(periods: readonly LivePeriod[]) {
    const isSame = JSON.stringify(periods) === JSON.stringify(this.periods);
    if (isSame && (this.isPolling || this.timer)) return;
    this.periods = periods;
    this.interval = this.secondsOf(periods[0]?.interval);
    void this.poll();
  }

  /** While nobody sees the page, nobody is asked. Told again when the connection is back. */
  setInFront(inFront: boolean) {
    this.inFront = inFront;
    void this.poll();
  }

  /** The clock was moved. */
  resume() {
    void this.poll();
  }

  private secondsOf(interval = 0) {
    return interval >= 1 ? interval : this.services.settings.get('polling.live', 'number');
  }

  private async poll(): Promise<void> {
    clearTimeout(this.timer);
    this.timer = undefined;
    const { periods } = this;
    this.retriesAtOnce = this.isPolling;
    if (this.isPolling || !this.inFront || !periods.length || this.services.user().userId === null) return;
    this.isPolling = true;
    const wait = await this.pollOnce(periods);
    this.isPolling = false;
    if (this.periods !== periods) return this.poll(); // another screen came meanwhile
    if (this.inFront && wait !== undefined)
      this.timer = setTimeout(() => this.poll(), Math.min(wait, LONGEST_WAIT) * 1000);
  }

  /** Gives after how many seconds to ask again, if at all. */
  private async pollOnce(periods: readonly LivePeriod[]): Promise<number | undefined> {
    const { interval } = this;
    try {
      const { fetchLiveScores } = await loadLater();
      for (const { interval: _, ...period } of periods) {
        const wanted = await fetchLiveScores(period, this.services);
        if (this.periods !== periods) return undefined;
        if (wanted !== null) this.interval = this.secondsOf(wanted);
      }
    } catch (error) {
      if (isNotLive(error)) return undefined;
      if (!(error instanceof AdapterError) || DataStore.errorTest(error)) this.services.report(error);
      if (this.retriesAtOnce) return 0;
    }
    return this.interval < interval ? 0 : this.interval; // who wants to be asked more often has news
  }
}
