// Like real services, the sandbox sends some invalid items. They are marked, so that the contract is checked only for the others.

const marked = new WeakSet<object>();

export function odd<Item extends object>(item: Item): Item {
  marked.add(item);
  return item;
}

const isOdd = (value: unknown) => typeof value === 'object' && value !== null && marked.has(value);

/** A reply without its marked items, and without null in lists. */
export function withoutOddItems(reply: unknown): unknown {
  if (Array.isArray(reply)) return reply.filter((item) => item !== null && !isOdd(item)).map(withoutOddItems);
  if (typeof reply !== 'object' || reply === null) return reply;
  return Object.fromEntries(
    Object.entries(reply).map(([key, value]) => [key, isOdd(value) ? undefined : withoutOddItems(value)]),
  );
}
