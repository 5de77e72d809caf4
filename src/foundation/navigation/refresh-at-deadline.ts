// Updates a page that is open when a game period begins.
import { useEffect } from 'react';
import { now } from '../../shared/clock';
import { watchCountdown } from '../../ui/kit/countdown-clock';
import { useSeasonScope } from '../season/scope';
import { useStore } from '../store/use-store';
import { pinAddress } from './navigation';

/** The back end closes a period a moment after its deadline. */
const CLOSING_MS = 2000;
/** For a period that began longer ago, nothing is refetched: as a rule, the page was opened after that. */
const RECENT_MS = 60_000;

/** Refetches after the deadline: only the back end decides whether a period has begun, as a phone's clock may be wrong. */
export function useRefreshAtDeadline(deadline: number | undefined, refreshPeriods: () => void) {
  const { refresh: refreshSeason } = useStore('season', useSeasonScope());
  useEffect(() => {
    if (deadline === undefined) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const refresh = () => {
      refreshSeason();
      refreshPeriods();
    };
    let wasAhead = false;
    const stop = watchCountdown(deadline, (remaining) => {
      clearTimeout(timer);
      const isDue = !remaining && now() - deadline < RECENT_MS;
      if (isDue && wasAhead) pinAddress(); // from now on, an address without a period means the next
      wasAhead = remaining > 0;
      if (isDue) timer = setTimeout(refresh, CLOSING_MS);
    });
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, [deadline, refreshSeason, refreshPeriods]);
}
