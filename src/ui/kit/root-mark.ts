// `markRoot` sets an attribute on the root element, for CSS that depends on something far away in the page. It returns a function that
// removes the mark, as effects and refs need. With `:root:has(…)` instead, the browser would search the whole page at each change.

const counts = new Map<string, number>();

function count(mark: string, change: 1 | -1) {
  const left = (counts.get(mark) ?? 0) + change;
  counts.set(mark, left);
  document.documentElement.toggleAttribute(mark, left > 0);
}

export function markRoot(mark: `data-${string}`): () => void {
  count(mark, 1);
  return () => count(mark, -1);
}
