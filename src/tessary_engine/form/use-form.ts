// The state of a form on a screen: what was typed, what is wrong with it, and whether it is on its way.
import { type RefObject, useEffect, useRef, useState } from 'react';
import { useAccountText, useKitText, useLanguage } from '../../l10n';
import { now } from '../../shared/clock';
import { dropDraft, keepDraft, readDraft } from './draft';
import { emptyValues, type Form, type FormValues, formErrors, type Refusal, refusalOf } from './form';

export interface FormOptions<F extends Form> {
  form: F;
  /** Sends the values. What it throws is shown at the fields. */
  onSubmit: (values: FormValues<F>) => Promise<unknown>;
  /** What the form starts with. */
  start?: Partial<FormValues<F>>;
  /** The name under which the typed values outlive a reload. */
  draft?: string;
  /** First and last name of the signed-in account, for forms that ask for them again. */
  accountName?: string;
}

type Values = Record<string, string | boolean>;

const nothing: Refusal = { fields: {} };

export function useForm<F extends Form>({ form, onSubmit, start, draft, accountName }: FormOptions<F>) {
  const [t, kit, { language }] = [useAccountText(), useKitText(), useLanguage()];
  const [values, setValues] = useState<Values>(() => ({
    ...emptyValues(form),
    ...(start as Values),
    ...(draft && readDraft(draft, form)),
  }));
  const [refusal, setRefusal] = useState(nothing);
  const [isChecked, setChecked] = useState(false);
  const [isBusy, setBusy] = useState(false);
  const { element, focusFirstError } = useErrorFocus();

  const errors = formErrors(form, values, { t, language, now: new Date(now()), accountName });

  const change = (name: string, value: string | boolean) => {
    const next = { ...values, [name]: value };
    setValues(next);
    if (draft) keepDraft(draft, form, next);
  };

  const submit = async () => {
    if (isBusy) return;
    setRefusal(nothing);
    setChecked(true);
    if (Object.keys(errors).length) return focusFirstError();
    setBusy(true);
    try {
      await onSubmit(values as FormValues<F>);
      if (draft) dropDraft(draft);
    } catch (error) {
      setRefusal(refusalOf(error, form, { notSent: t('notSent'), failed: kit('somethingWentWrong') }));
      focusFirstError();
    } finally {
      setBusy(false);
    }
  };

  return {
    element,
    values,
    isBusy,
    message: refusal.message,
    /** The form's own rules speak first, and only once somebody has tried to send it. */
    errorOf: (name: string) => (isChecked ? errors[name] : undefined) ?? refusal.fields[name]?.[0],
    change,
    submit,
  };
}

const inputs = 'input:not([type="hidden"]), select, textarea, [role="spinbutton"]';

/** Leads to the first field that needs another look, once it shows its error and takes input again. */
function useErrorFocus(): { element: RefObject<HTMLFormElement | null>; focusFirstError: () => void } {
  const element = useRef<HTMLFormElement>(null);
  const [attempts, setAttempts] = useState(0);
  useEffect(() => {
    if (attempts) element.current?.querySelector<HTMLElement>(`[data-invalid] :is(${inputs})`)?.focus();
  }, [attempts]);
  return { element, focusFirstError: () => setAttempts((count) => count + 1) };
}
