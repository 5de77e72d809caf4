// `createQueryDebouncer` applies what is typed into a search once the typing pauses.

export type DebounceOptions = {
  /** Milliseconds without a key before the text is applied. */
  delay?: number;
  /** Shorter texts are only applied if submitted or empty. */
  minLength?: number;
};

export function createQueryDebouncer({ delay = 350, minLength = 0 }: DebounceOptions, apply: (query: string) => void) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const cancel = () => clearTimeout(timer);
  const submit = (text: string) => {
    cancel();
    apply(text);
  };
  /** An emptied field clears the search at once. */
  const type = (text: string) => {
    cancel();
    if (text === '') apply('');
    else if (text.length >= minLength) timer = setTimeout(apply, delay, text);
  };
  return { type, submit, cancel };
}
