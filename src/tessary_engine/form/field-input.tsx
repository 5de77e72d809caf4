/*
 * Turns one field of a form's data into the control for its kind: a checkbox, a date input, a list
 * of countries or a line of text. `FieldInput` makes the choice and passes on the shared props
 * with the translated label. The value stays with the caller: each control shows what it is given
 * and reports changes through `onChange`. Amounts are also reformatted at each keystroke and
 * tidied when the field loses the focus.
 */
import { useStore } from '../../foundation/store/use-store';
import { useAccountText, useFormat, useLanguage } from '../../l10n';
import { cursorIn, formatAmountInput } from '../../l10n/format-amount';
import { now } from '../../shared/clock';
import { normalizeAmount } from '../../shared/money';
import { calendarDay } from '../../shared/times';
import { Checkbox } from '../../ui/kit/checkbox';
import { DateInputField } from '../../ui/kit/date-input-field';
import { SelectField } from '../../ui/kit/select-field';
import { TextField, type TextFieldProps } from '../../ui/kit/text-field';
import type { Field } from './form';

interface FieldInputProps {
  name: string;
  field: Field;
  value: string | boolean;
  onChange: (value: string | boolean) => void;
  error?: string;
  enabled: boolean;
  /** A phone's keyboard then shows "done" instead of "next". */
  isLast: boolean;
  className?: string;
}

type Keyboard = Pick<TextFieldProps, 'type' | 'inputMode' | 'autoComplete'>;

/** What brings up the right keyboard, and what password managers and browsers fill in. */
const keyboards: Partial<Record<NonNullable<Field['kind']>, Keyboard>> = {
  email: { type: 'email', autoComplete: 'email' },
  password: { type: 'password' },
  amount: { inputMode: 'decimal' },
  code: { inputMode: 'numeric', autoComplete: 'one-time-code' },
};

export function FieldInput({ field, value, isLast, ...control }: FieldInputProps) {
  const t = useAccountText();
  const { kind, autoComplete } = field;
  // `control` carries the name, the error, the handler and whether the field is enabled. `isLast`
  // is taken out, as only lines of text use it.
  const common = { ...control, label: t(field.label) };

  if (kind === 'consent') return <Checkbox {...common} selected={value === true} />;
  const text = String(value);
  if (kind === 'birthday')
    return <DateInputField {...common} value={text} latest={latestBirthday()} autoComplete="bday" />;
  if (kind === 'country') return <CountryField {...common} value={text} />;
  // The props of these lines are spread in order, so a field's own `autoComplete` wins over the
  // one of its kind.
  const LineField = kind === 'amount' ? AmountField : TextField;
  return (
    <LineField
      {...common}
      {...(kind && keyboards[kind])}
      {...(autoComplete && { autoComplete })}
      enterKeyHint={isLast ? 'done' : 'next'}
      value={text}
    />
  );
}

type AmountFieldProps = Omit<TextFieldProps, 'onChange'> & { onChange: (value: string) => void };

/**
 * The parent gets the formatted text, never the raw one. On blur, the normalized amount loses one
 * final character that is no digit: "12." ends as "12".
 */
function AmountField({ value, onChange, ...props }: AmountFieldProps) {
  const formats = useFormat();
  return (
    <TextField
      {...props}
      value={value}
      onChange={(typed, input) => {
        const formatted = formatAmountInput(typed, value, formats);
        // The cursor is worked out from where it stood in the typed text, since formatting may add
        // or remove characters before it. Without a known selection, it counts as being at the
        // end.
        const cursor = cursorIn(formatted, typed, input.selectionStart ?? typed.length, formats);
        onChange(formatted);
        queueMicrotask(() => input.setSelectionRange(cursor, cursor)); // after rendering, which moves the cursor to the end
      }}
      onBlur={() => onChange(normalizeAmount(value, formats.separators).replace(/\D$/, ''))}
    />
  );
}

/** The last day of the calendar, which also opens there: users must be 18 years old. */
function latestBirthday(): string {
  // Only the year is calculated; month and day stay texts with their leading zeros. On
  // "2026-03-10", the result is "2008-03-10".
  const [year, ...day] = calendarDay(new Date(now())).split('-');
  return [Number(year) - 18, ...day].join('-').replace('02-29', '02-28'); // no leap year is 18 years before another
}

type CountryFieldProps = Omit<FieldInputProps, 'field' | 'isLast' | 'value'> & { label: string; value: string };

export function CountryField(props: CountryFieldProps) {
  const { language } = useLanguage();
  const { formatCountry } = useFormat();
  const { rows } = useStore('countries', null);
  // `map` makes a new array, so sorting leaves the store's rows alone. The order follows the
  // translated names, not the ids.
  const options = rows
    .map(({ id }) => ({ value: id, label: formatCountry(id) }))
    .sort((one, other) => one.label.localeCompare(other.label, language));
  return <SelectField {...props} options={options} />;
}
