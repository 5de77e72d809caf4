// Reports malformed items, which were left out of a reply.
import { isObject } from '../models/json';
import type { OnMalformedItem } from '../models/reader';
import type { Services } from './services';

const MAX_NAMED = 3;

/** Earlier messages, which aren't repeated: a list is fetched every minute, and its malformed items stay for days. */
const reported = new WeakMap<Services['report'], Set<string>>();

const nameOf = (item: unknown) =>
  isObject(item) ? (item.global_id ?? item.id ?? 'no id') : item === null ? null : typeof item;

/** Collects the malformed items of one reply, and reports them together. */
export function collectMalformedItems(
  report: Services['report'],
  source: string,
): { onMalformedItem: OnMalformedItem; report(): void } {
  const faults: string[] = [];
  return {
    onMalformedItem: (reason, item) =>
      void faults.push(`${nameOf(item)}: ${reason instanceof Error ? reason.message : reason}`),
    report() {
      if (!faults.length) return;
      const count = faults.length === 1 ? '1 malformed item' : `${faults.length} malformed items`;
      const message = [`${count} left out of ${source}`, ...faults.slice(0, MAX_NAMED)].join('\n');
      const earlierMessages = reported.get(report) ?? new Set();
      reported.set(report, earlierMessages);
      if (!earlierMessages.has(message)) report(new Error(message));
      earlierMessages.add(message);
    },
  };
}
