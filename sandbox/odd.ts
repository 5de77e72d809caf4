// Real services send odd things, and so does the sandbox. What is odd on purpose is marked: the rest has to be sound.

const marked = new WeakSet<object>();

export function odd<Item extends object>(item: Item): Item {
  marked.add(item);
  return item;
}

const isOdd = (value: unknown) => typeof value === 'object' && value !== null && marked.has(value);

/** A reply as it is without them. Lists also hold nothing in place of an item. */
export function withoutOddItems(reply: unknown): unknown {
  if (Array.isArray(reply)) return reply.filter((item) => item !== null && !isOdd(item)).map(withoutOddItems);
  if (typeof reply !== 'object' || reply === null) return reply;
  return Object.fromEntries(
    Object.entries(reply).map(([key, value]) => [key, isOdd(value) ? undefined : withoutOddItems(value)]),
  );
}
