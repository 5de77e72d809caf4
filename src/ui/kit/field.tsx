// `FieldFrame` puts a label, a hint and an error around a plain input, and ties them to it.
import { type ReactNode, useId, useLayoutEffect, useRef } from 'react';
import { classNames } from './class-names';
import styles from './field.module.css';

export type FieldProps = {
  label: string;
  /** Stands under the field. */
  hint?: string;
  /** Takes the place of the hint. */
  error?: string;
  enabled?: boolean;
  required?: boolean;
  name?: string;
  className?: string;
};

type InputAttributes = {
  id: string;
  name?: string;
  disabled: boolean;
  'aria-required'?: boolean;
  'aria-invalid'?: boolean;
  'aria-describedby'?: string;
};

type FieldFrameProps = Omit<FieldProps, 'label'> & {
  /** Shown above the input. Left out by a checkbox, which has its text beside it. */
  label?: string;
  children: (input: InputAttributes) => ReactNode;
};

/**
 * A screen reader reads the error when the field gets the focus. If the field already has it, the error is announced as an alert: only
 * once until the field is valid, even if other errors are shown in between.
 */
function useErrorAnnouncement(error: string | undefined) {
  const note = useRef<HTMLSpanElement>(null);
  const announced = useRef<string[]>([]);
  useLayoutEffect(() => {
    const isNew = error && !announced.current.includes(error);
    announced.current = error ? [...announced.current, error] : [];
    if (isNew && note.current && document.activeElement?.getAttribute('aria-describedby') === note.current.id)
      note.current.role = 'alert';
  }, [error]);
  return note;
}

export function FieldFrame(props: FieldFrameProps) {
  const { label, hint, error, enabled = true, required, name, className, children } = props;
  const id = useId();
  const note = error || hint;
  const noteId = `${id}note`;
  const noteRef = useErrorAnnouncement(error);
  return (
    <div
      className={classNames(styles.field, className)}
      data-invalid={error ? true : undefined}
      data-disabled={enabled ? undefined : true}
    >
      {label && (
        <label className={styles.label} htmlFor={id}>
          {label}
        </label>
      )}
      {children({
        id,
        name,
        disabled: !enabled,
        'aria-required': required,
        'aria-invalid': error ? true : undefined,
        'aria-describedby': note ? noteId : undefined,
      })}
      {note && (
        <span key={note} ref={noteRef} id={noteId} className={error ? styles.error : styles.hint}>
          {note}
        </span>
      )}
    </div>
  );
}
