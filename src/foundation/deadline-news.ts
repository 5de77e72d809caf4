// Keeps a page right that is open when a game period begins.
import { useEffect } from 'react';
import { now } from '../shared/clock';
import { watchCountdown } from '../ui/kit/countdown-clock';
import { pinAddress } from './navigation';
import { useSeasonScope } from './scope';
import { useStore } from './use-store';

/** The back end closes a period a moment after its time, in milliseconds. */
const CLOSING_MS = 2000;
/** In milliseconds. What began longer ago, nobody here has seen begin, and what is known of it was asked for after that. */
const RECENT_MS = 60_000;

/** Only the back end says whether a period has begun: a phone's clock may be wrong. */
export function useNewsAtDeadline(deadline: number | undefined, refreshPeriods: () => void) {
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
      if (isDue && wasAhead) pinAddress(); // an address that names no period is about the next one from now on
      wasAhead = remaining > 0;
      if (isDue) timer = setTimeout(refresh, CLOSING_MS);
    });
    return () => {
      stop();
      clearTimeout(timer);
    };
  }, [deadline, refreshSeason, refreshPeriods]);
}
