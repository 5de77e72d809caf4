/*
 * Checks that three followers of one clock share a single event stream. The stream and the lock
 * manager are stubs, while messages between the tabs go through the real `BroadcastChannel`, so
 * they arrive later and the expectations poll.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { shiftClock } from '../shared/clock';
import { followClock } from './follow-clock';

afterEach(() => {
  shiftClock(0);
  vi.unstubAllGlobals();
});

test('all tabs get the time through one connection, also those that are opened later', async () => {
  const streams: { onmessage?: (event: { data: string }) => void }[] = [];
  const Stream = class {
    constructor() {
      streams.push(this);
    }
  };
  vi.stubGlobal('EventSource', Stream);
  const takenLocks = new Set<string>();
  // The work of `follow` never resolves, so a taken name stays taken; later callers get `true`
  // without opening a stream.
  const request = (name: string, work: () => Promise<void>) => takenLocks.has(name) || (takenLocks.add(name) && work());
  vi.stubGlobal('navigator', { locks: { request } });

  const tabs = [vi.fn(), vi.fn(), vi.fn()] as const;
  followClock('/clock', tabs[0]);
  followClock('/clock', tabs[1]);
  expect(streams).toHaveLength(1);
  streams[0]?.onmessage?.({ data: '5000' });
  await expect.poll(() => tabs[1].mock.lastCall).toEqual([5000]);
  followClock('/clock', tabs[2]);
  await expect.poll(() => tabs[2].mock.lastCall).toEqual([5000]);
  expect(streams).toHaveLength(1);
});
