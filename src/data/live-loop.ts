// Polls live points while a screen shows them, one request at a time.
import { AdapterError, isNotLive } from '../shared/errors';
import type { LivePeriod } from '../shared/messages';
import { loadLaterData } from './load-later-data';
import type { Services } from './services';
import { DataStore } from './store';

/** In seconds. Above 24 days, `setTimeout` overflows and fires at once. */
const LONGEST_WAIT = 86_400;

export class LiveLoop {
  private readonly services: Services;
  private periods: readonly LivePeriod[] = [];
  /** In seconds. */
  private interval = 0;
  private inFront = true;
  private isPolling = false;
  /** Another poll was due while a request was under way, which may have died with the old connection: if it fails, retry at once. */
  private retriesAtOnce = false;
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(services: Services) {
    this.services = services;
  }

  /** Polls these periods from now on; an empty list stops it. The same list again changes nothing, unless the loop has ended. */
  follow(periods: readonly LivePeriod[]) {
    const isSame = JSON.stringify(periods) === JSON.stringify(this.periods);
    if (isSame && (this.isPolling || this.timer)) return;
    this.periods = periods;
    this.interval = this.secondsOf(periods[0]?.interval);
    void this.poll();
  }

  /** Pauses while the page is hidden. Also called when the connection is back. */
  setInFront(inFront: boolean) {
    this.inFront = inFront;
    void this.poll();
  }

  /** Polls after the clock was moved. */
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
    if (this.periods !== periods) return this.poll();
    if (this.inFront && wait !== undefined)
      this.timer = setTimeout(() => this.poll(), Math.min(wait, LONGEST_WAIT) * 1000);
  }

  /** Resolves to the seconds until the next poll; undefined if there is none. */
  private async pollOnce(periods: readonly LivePeriod[]): Promise<number | undefined> {
    const { interval } = this;
    try {
      const { fetchLiveScores } = await loadLaterData();
      for (const { interval: _, ...period } of periods) {
        const newInterval = await fetchLiveScores(period, this.services);
        if (this.periods !== periods) return undefined;
        if (newInterval !== null) this.interval = this.secondsOf(newInterval);
      }
    } catch (error) {
      if (isNotLive(error)) return undefined;
      if (!(error instanceof AdapterError) || DataStore.mustReachUser(error)) this.services.report(error);
      if (this.retriesAtOnce) return 0;
    }
    return this.interval < interval ? 0 : this.interval; // a back end that shortens the interval has news
  }
}
