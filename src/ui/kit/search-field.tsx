// `SearchField` edits a query. `onQuery` is called when the typing pauses; at once on Enter and when the field is cleared.
import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { useKitText, useText } from '../../l10n';
import { classNames } from './class-names';
import fieldStyles from './field.module.css';
import { Icon } from './icon';
import { KitButton } from './kit-button';
import { createQueryDebouncer, type DebounceOptions } from './query-debouncer';
import styles from './search-field.module.css';

export type SearchFieldProps = DebounceOptions & {
  query: string;
  onQuery: (query: string) => void;
  placeholder?: string;
  autoFocus?: boolean;
  /** Without box and lens, for a bar that turns into a search. */
  bare?: boolean;
  className?: string;
};

export function SearchField({ placeholder, autoFocus, bare, className, ...search }: SearchFieldProps) {
  const t = useText();
  const kit = useKitText();
  const { text, type, submit } = useQueryText(search);
  const hint = placeholder ?? t('typeToSearch');
  const input = useRef<HTMLInputElement>(null);
  useEffect(() => {
    if (autoFocus) input.current?.focus();
  }, [autoFocus]);

  const clear = () => {
    type('');
    input.current?.focus();
  };
  /** Escape first clears the field. Pressed again, it closes what the field is in. */
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key === 'Enter') submit(text);
    else if (event.key !== 'Escape' || !text) return;
    else {
      event.stopPropagation();
      clear();
    }
    event.preventDefault();
  };
  return (
    <div className={classNames(styles.search, className)}>
      <label className={bare ? styles.bare : fieldStyles.box}>
        {!bare && <Icon name="search" size={20} className={styles.lens} />}
        <input
          ref={input}
          type="search"
          enterKeyHint="search"
          className={fieldStyles.input}
          aria-label={hint}
          placeholder={hint}
          value={text}
          onChange={({ target }) => type(target.value)}
          onKeyDown={onKeyDown}
        />
        <KitButton
          kind="text"
          variant="secondary"
          icon="close"
          iconSize={20}
          square={32}
          shape="circle"
          className={text ? undefined : styles.hidden}
          aria-label={kit('clear')}
          onPress={clear}
        />
      </label>
    </div>
  );
}

/** The field's text, which is ahead of the query while the user types. A query that changes from outside replaces it. */
function useQueryText({ query, onQuery, ...timing }: DebounceOptions & Pick<SearchFieldProps, 'query' | 'onQuery'>) {
  const [text, setText] = useState(query);
  const [lastQueries, setLastQueries] = useState({ received: query, sent: query });
  if (query !== lastQueries.received) {
    setLastQueries({ ...lastQueries, received: query });
    if (query !== lastQueries.sent) setText(query);
  }
  const send = useRef((_: string) => {});
  useEffect(() => {
    send.current = (next) => {
      setLastQueries((before) => ({ ...before, sent: next }));
      onQuery(next);
    };
  });
  const [timer] = useState(() => createQueryDebouncer(timing, (next) => send.current(next)));
  useEffect(() => timer.cancel, [timer]);

  const type = (next: string) => {
    setText(next);
    timer.type(next);
  };
  return { text, type, submit: timer.submit };
}
