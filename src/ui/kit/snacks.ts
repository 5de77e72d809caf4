// `showSnackMessage` shows a message for four seconds. Further messages wait until the ones before are gone.

type Tone = 'news' | 'failure';
type Snack = { id: number; text: string; tone: Tone };

const MESSAGE_MS = 4000;

let queue: readonly Snack[] = [];
let nextId = 1;
const listeners = new Set<() => void>();

const setQueue = (next: readonly Snack[]) => {
  queue = next;
  for (const listener of [...listeners]) listener();
};

const removeFirstLater = () => {
  if (queue.length === 0) return;
  setTimeout(() => {
    setQueue(queue.slice(1));
    removeFirstLater();
  }, MESSAGE_MS);
};

export function showSnackMessage(text: string, tone: Tone = 'news') {
  setQueue([...queue, { id: nextId++, text, tone }]);
  if (queue.length === 1) removeFirstLater();
}

/** For `SnackHost`. */
export const currentSnack = (): Snack | undefined => queue[0];
export const watchSnacks = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};
