// Like real services, the sandbox sends some malformed items. They are marked, so that the contract is checked only for the others.

const marked = new WeakSet<object>();

export function markMalformed<Item extends object>(item: Item): Item {
  marked.add(item);
  return item;
}

const isMalformed = (value: unknown) => typeof value === 'object' && value !== null && marked.has(value);

/** A reply without its marked items, and without null in lists. */
export function withoutMalformedItems(reply: unknown): unknown {
  if (Array.isArray(reply))
    return reply.filter((item) => item !== null && !isMalformed(item)).map(withoutMalformedItems);
  if (typeof reply !== 'object' || reply === null) return reply;
  return Object.fromEntries(
    Object.entries(reply).map(([key, value]) => [key, isMalformed(value) ? undefined : withoutMalformedItems(value)]),
  );
}
