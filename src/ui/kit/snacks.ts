// `showSnackMessage` shows a message for four seconds. Further messages wait until the ones before are gone.

type Tone = 'news' | 'failure';
type Snack = { id: number; text: string; tone: Tone };

const showTime = 4000;

let queue: readonly Snack[] = [];
let nextId = 1;
const listeners = new Set<() => void>();

const set = (next: readonly Snack[]) => {
  queue = next;
  for (const listener of [...listeners]) listener();
};

const showFirst = () => {
  if (queue.length === 0) return;
  setTimeout(() => {
    set(queue.slice(1));
    showFirst();
  }, showTime);
};

export function showSnackMessage(text: string, tone: Tone = 'news') {
  set([...queue, { id: nextId++, text, tone }]);
  if (queue.length === 1) showFirst();
}

/** For `SnackHost`. */
export const currentSnack = (): Snack | undefined => queue[0];
export const watchSnacks = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};
