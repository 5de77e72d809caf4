/*
 * A long countdown beside a short one that a press starts. The long one begins near 93,784
 * seconds: 1 day, 2 hours, 3 minutes and 4 seconds.
 */
import { useState } from 'react';
import { now } from '../../shared/clock';
import { DeadlineCountdown } from './countdown';
import { KitButton } from './kit-button';
import type { Samples } from './samples';
import { showSnackMessage } from './snacks';

/**
 * Read once when the module loads, so renders don't move the long deadline.
 */
const start = now();
const later = (seconds: number) => new Date(start + seconds * 1000);

function ShortCountdown() {
  const [target, setTarget] = useState<Date>();
  if (!target) return <KitButton label="Five seconds" onPress={() => setTarget(new Date(now() + 5000))} />;
  return <DeadlineCountdown target={target} onFinished={() => showSnackMessage('It has begun')} />;
}

export default {
  title: 'Countdowns',
  rows: [
    ['To a deadline', <DeadlineCountdown key="long" target={later(93_784)} />, 'wide'],
    ['To its end', <ShortCountdown key="short" />, 'wide'],
  ],
} satisfies Samples;
