// `FormView` renders any form: its fields, their errors, and the button that sends it.
import { type KeyboardEvent, type ReactNode, useEffect } from 'react';
import { InfoBox } from '../../ui/kit/info-box';
import { KitButton } from '../../ui/kit/kit-button';
import { FieldInput } from './field-input';
import type { Form } from './form';
import styles from './form-view.module.css';
import { type FormOptions, useForm } from './use-form';

type FormViewProps<F extends Form> = FormOptions<F> & {
  /** The button's label. */
  action: string;
  /** Focuses the first field at the start. */
  isFocused?: boolean;
  /** Stands between the fields and the button. */
  children?: ReactNode;
  /** Replaces the button and disables the fields, once the form is done. */
  outcome?: ReactNode;
};

export function FormView<F extends Form>({ action, isFocused, children, outcome, ...options }: FormViewProps<F>) {
  const { form } = options;
  const { element, values, isBusy, message, errorOf, change, leaveField, submit } = useForm(options);
  useEffect(() => {
    if (isFocused) element.current?.querySelector('input')?.focus();
  }, [isFocused, element]);
  const names = Object.keys(form);
  const lastTextField = names.findLast((name) => form[name]?.kind !== 'consent');
  return (
    <form
      ref={element}
      className={styles.form}
      noValidate
      aria-busy={isBusy}
      onKeyDownCapture={focusNextField}
      onBlur={leaveField}
      onSubmit={(event) => {
        event.preventDefault();
        void submit();
      }}
    >
      {Object.entries(form).map(([name, field]) => (
        <FieldInput
          key={name}
          name={name}
          field={field}
          className={field.isHalf ? styles.half : undefined}
          value={values[name] ?? ''}
          onChange={(value) => change(name, value)}
          error={errorOf(name)}
          enabled={!isBusy && !outcome}
          isLast={name === lastTextField}
        />
      ))}
      {children}
      <div className={styles.end}>
        {message && <InfoBox tone="negative">{message}</InfoBox>}
        {outcome || <KitButton type="submit" size="lg" expanded label={action} busy={isBusy} />}
      </div>
    </form>
  );
}

/** "Next" on a phone's keyboard presses Enter, which would send the form: an empty next field gets the focus instead. */
function focusNextField(event: KeyboardEvent<HTMLFormElement>) {
  const { target, currentTarget } = event;
  if (event.key !== 'Enter' || !(target instanceof HTMLInputElement)) return;
  const fields = [...currentTarget.querySelectorAll<HTMLInputElement>('input:not([type="checkbox"], [type="hidden"])')];
  const next = fields[fields.indexOf(target) + 1];
  if (!next || next.value) return;
  event.preventDefault();
  next.focus();
}
