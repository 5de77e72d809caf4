// The state of a form on a screen: its values, their errors, and whether it is being sent.
import { type RefObject, useEffect, useRef, useState } from 'react';
import { useAccountText, useKitText, useLanguage } from '../../l10n';
import { now } from '../../shared/clock';
import { dropDraft, keepDraft, readDraft } from './draft';
import { emptyValues, type Form, type FormValues, formErrors, type Refusal, refusalOf, trimValues } from './form';

export interface FormOptions<F extends Form> {
  form: F;
  /** Sends the values. The form shows the errors that this throws. */
  onSubmit: (values: FormValues<F>) => Promise<unknown>;
  initialValues?: Partial<FormValues<F>>;
  /** The name under which the typed values outlive a reload. */
  draft?: string;
  /** First and last name of the signed-in account, for forms that ask for them again. */
  accountName?: string;
  /** Gets all values after each change. */
  onType?: (values: FormValues<F>) => void;
  /** The error of a later step about the initial values, shown from the start. */
  initialError?: unknown;
}

type Values = Record<string, string | boolean>;

const noRefusal: Refusal = { fields: {} };

export function useForm<F extends Form>(options: FormOptions<F>) {
  const { form, onSubmit, initialValues, draft, accountName, onType, initialError } = options;
  const [t, kit, { language }] = [useAccountText(), useKitText(), useLanguage()];
  const readInitialValues = () => ({
    ...emptyValues(form),
    ...(initialValues as Values),
    ...(draft && readDraft(draft, form)),
  });
  const [values, setValues] = useState<Values>(readInitialValues);
  const [isDirty, setDirty] = useState(false);
  const initialJson = JSON.stringify(initialValues);
  const [lastInitialJson, setLastInitialJson] = useState(initialJson);
  if (initialJson !== lastInitialJson) {
    setLastInitialJson(initialJson);
    if (!isDirty) setValues(readInitialValues()); // newer ones have arrived, such as from another device
  }
  const refusalFor = (error: unknown) =>
    refusalOf(error, form, { noAnswer: t('noAnswer'), failed: kit('somethingWentWrong') });
  const [refusal, setRefusal] = useState(() => (initialError ? refusalFor(initialError) : noRefusal));
  const [isSubmitted, setSubmitted] = useState(false);
  const [isBusy, setBusy] = useState(false);
  /** The field in which the user is typing. */
  const [activeField, setActiveField] = useState<string>();
  const { element, rememberFocus, focusFirstError } = useErrorFocus(initialError !== undefined);

  const trimmed = trimValues(form, values);
  const errors = formErrors(form, trimmed, { t, language, now: new Date(now()), accountName });

  const change = (name: string, value: string | boolean) => {
    const next = { ...values, [name]: value };
    setValues(next);
    setDirty(true);
    setActiveField(name);
    if (draft) keepDraft(draft, form, next);
    onType?.(next as FormValues<F>);
  };

  const submit = async () => {
    if (isBusy) return;
    setRefusal(noRefusal);
    setSubmitted(true);
    if (Object.keys(errors).length) return focusFirstError();
    rememberFocus();
    setBusy(true);
    try {
      await onSubmit(trimmed as FormValues<F>);
      if (draft) dropDraft(draft);
    } catch (error) {
      setRefusal(refusalFor(error));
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
    /** Broken rules show once the user has tried to send the form, and hide the service's errors, except in the field being edited. */
    errorOf(name: string) {
      const brokenRule = isSubmitted ? errors[name] : undefined;
      const serviceError = refusal.fields[name]?.[0];
      return name === activeField ? (serviceError ?? brokenRule) : (brokenRule ?? serviceError);
    },
    change,
    leaveField: () => setActiveField(undefined),
    submit,
  };
}

const inputs = 'input:not([type="hidden"]), select, textarea, [role="spinbutton"]';

interface ErrorFocus {
  element: RefObject<HTMLFormElement | null>;
  /** To be called before the form is sent: this disables the fields, which lose the focus. */
  rememberFocus: () => void;
  focusFirstError: () => void;
}

/** Focuses the first invalid field once the fields are enabled again. Without one, the focus goes back to where it was. */
function useErrorFocus(hasInitialError: boolean): ErrorFocus {
  const element = useRef<HTMLFormElement>(null);
  const lastFocused = useRef<Element | null>(null);
  const [attempts, setAttempts] = useState(hasInitialError ? 1 : 0);
  useEffect(() => {
    if (!attempts) return;
    const target = element.current?.querySelector(`[data-invalid] :is(${inputs})`) ?? lastFocused.current;
    if (target instanceof HTMLElement) target.focus();
  }, [attempts]);
  return {
    element,
    rememberFocus: () => {
      lastFocused.current = document.activeElement;
    },
    focusFirstError: () => setAttempts((count) => count + 1),
  };
}
