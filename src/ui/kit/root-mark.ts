// `markRoot` lets the page's root wear an attribute for as long as something is in the page that matters far away from it: messages
// keep clear of a bar, say. It gives what takes the mark away again, so that an effect or a ref can be just that. With `:has`, CSS
// could find out by itself, but would look through the whole page whenever anything in it comes or goes.

const wearers = new Map<string, number>();

function count(mark: string, change: 1 | -1) {
  const left = (wearers.get(mark) ?? 0) + change;
  wearers.set(mark, left);
  document.documentElement.toggleAttribute(mark, left > 0);
}

export function markRoot(mark: `data-${string}`): () => void {
  count(mark, 1);
  return () => count(mark, -1);
}
