// The state of a form on a screen: what was typed, what is wrong with it, and whether it is on its way.
import { type RefObject, useEffect, useRef, useState } from 'react';
import { useAccountText, useKitText, useLanguage } from '../../l10n';
import { now } from '../../shared/clock';
import { dropDraft, keepDraft, readDraft } from './draft';
import {
  emptyValues,
  type Form,
  type FormValues,
  formErrors,
  type Refusal,
  refusalOf,
  withoutOuterBlanks,
} from './form';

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
  /** Hears of what is typed. */
  onType?: (values: FormValues<F>) => void;
  /** Why a later step has refused what the form starts with. */
  refused?: unknown;
}

type Values = Record<string, string | boolean>;

const nothing: Refusal = { fields: {} };

export function useForm<F extends Form>(options: FormOptions<F>) {
  const { form, onSubmit, start, draft, accountName, onType, refused } = options;
  const [t, kit, { language }] = [useAccountText(), useKitText(), useLanguage()];
  const first = () => ({ ...emptyValues(form), ...(start as Values), ...(draft && readDraft(draft, form)) });
  const [values, setValues] = useState<Values>(first);
  const [hasBegun, setBegun] = useState(false);
  const offered = JSON.stringify(start);
  const [followed, follow] = useState(offered);
  if (offered !== followed) {
    follow(offered);
    if (!hasBegun) setValues(first()); // the cache had what another device has changed since
  }
  const refusalFor = (error: unknown) =>
    refusalOf(error, form, { noAnswer: t('noAnswer'), failed: kit('somethingWentWrong') });
  const [refusal, setRefusal] = useState(() => (refused ? refusalFor(refused) : nothing));
  const [isChecked, setChecked] = useState(false);
  const [isBusy, setBusy] = useState(false);
  /** The field that somebody is in the middle of. */
  const [typedIn, setTypedIn] = useState<string>();
  const { element, keepFocus, focusFirstError } = useErrorFocus(refused !== undefined);

  const given = withoutOuterBlanks(form, values);
  const errors = formErrors(form, given, { t, language, now: new Date(now()), accountName });

  const change = (name: string, value: string | boolean) => {
    const next = { ...values, [name]: value };
    setValues(next);
    setBegun(true);
    setTypedIn(name);
    if (draft) keepDraft(draft, form, next);
    onType?.(next as FormValues<F>);
  };

  const submit = async () => {
    if (isBusy) return;
    setRefusal(nothing);
    setChecked(true);
    if (Object.keys(errors).length) return focusFirstError();
    keepFocus();
    setBusy(true);
    try {
      await onSubmit(given as FormValues<F>);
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
    /** The form's own rules speak first, and only once somebody has tried to send it. While they type, an answer stays in sight. */
    errorOf(name: string) {
      const own = isChecked ? errors[name] : undefined;
      const answer = refusal.fields[name]?.[0];
      return name === typedIn ? (answer ?? own) : (own ?? answer);
    },
    change,
    leaveField: () => setTypedIn(undefined),
    submit,
  };
}

const inputs = 'input:not([type="hidden"]), select, textarea, [role="spinbutton"]';

interface ErrorFocus {
  element: RefObject<HTMLFormElement | null>;
  /** To be called before the form is sent: meanwhile, it takes no input, and so loses the focus. */
  keepFocus: () => void;
  focusFirstError: () => void;
}

/** Leads to the first field that needs another look, once it takes input again; to where the user was when none does. */
function useErrorFocus(isAtFirst: boolean): ErrorFocus {
  const element = useRef<HTMLFormElement>(null);
  const last = useRef<Element | null>(null);
  const [attempts, setAttempts] = useState(isAtFirst ? 1 : 0);
  useEffect(() => {
    if (!attempts) return;
    const target = element.current?.querySelector(`[data-invalid] :is(${inputs})`) ?? last.current;
    if (target instanceof HTMLElement) target.focus();
  }, [attempts]);
  return {
    element,
    keepFocus: () => {
      last.current = document.activeElement;
    },
    focusFirstError: () => setAttempts((count) => count + 1),
  };
}
