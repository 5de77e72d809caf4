// The date field itself: the day, month and year in the order of the user's language, and a calendar to pick from.
import type { CalendarDate } from '@internationalized/date';
import { type ClipboardEvent, type KeyboardEvent, use, useEffect, useEffectEvent, useRef, useState } from 'react';
import { DateField, DateFieldStateContext, DateInput, DateSegment } from 'react-aria-components/DateField';
import { Label } from 'react-aria-components/Label';
import { useKitText } from '../../l10n';
import { classNames } from './class-names';
import type { DateInputFieldProps } from './date-input-field';
import styles from './date-input-view.module.css';
import { showDatePickerDialog } from './date-picker-dialog';
import { dateOf, typedDate } from './dates';
import fieldStyles from './field.module.css';
import { FieldNotes } from './field-notes';
import { KitButton } from './kit-button';

/**
 * A date leaves the field in two ways. Typing changes the field's own state, which
 * `TypedDateReporter` passes to `report`; pasting and the calendar call `onChange` directly, and
 * the date comes back as a new `value`, which `useDate` puts into the field.
 */
export default function DateInputView(props: DateInputFieldProps) {
  const { label, hint, error, enabled = true, required, name, className, onBlur, autoComplete } = props;
  const kit = useKitText();
  const box = useRef<HTMLDivElement>(null);
  const { date, setDate, report } = useDate(props);
  const openPicker = usePicker(props, box);

  // Runs in the capture phase, before the segments handle the event. Only the first ten characters
  // count, so "2008-03-10T12:00" gives "2008-03-10".
  const paste = (event: ClipboardEvent) => {
    const pasted = dateOf(event.clipboardData.getData('text').trim().slice(0, 10));
    // Any other text is left to the field's own handling of a paste.
    if (!pasted) return;
    event.preventDefault();
    props.onChange(pasted.toString());
  };
  // The day, month and year have the role `spinbutton`. The check leaves out the calendar button,
  // which the space bar presses anyway.
  const openWithSpace = ({ key, target }: KeyboardEvent) => {
    if (key === ' ' && target instanceof Element && target.role === 'spinbutton') openPicker();
  };

  return (
    <DateField
      className={classNames(fieldStyles.field, className)}
      name={name}
      value={date}
      onChange={setDate}
      onBlur={onBlur}
      autoComplete={autoComplete}
      isDisabled={!enabled}
      isRequired={required}
      isInvalid={Boolean(error)}
      validationBehavior="aria"
      shouldForceLeadingZeros
    >
      <Label className={fieldStyles.label}>{label}</Label>
      <div
        ref={box}
        className={classNames(fieldStyles.box, styles.box)}
        onPasteCapture={paste}
        onKeyDownCapture={openWithSpace}
      >
        <DateInput className={styles.input}>
          {(segment) => <DateSegment segment={segment} className={styles.part} />}
        </DateInput>
        <KitButton
          kind="text"
          variant="secondary"
          icon="slate"
          iconSize={20}
          square={32}
          shape="circle"
          aria-label={kit('selectDate')}
          enabled={enabled}
          onPress={openPicker}
        />
      </div>
      <FieldNotes hint={hint} error={error} />
      <TypedDateReporter report={report} />
    </DateField>
  );
}

/** The date in the field may differ from `value` while the user types. A new `value` from the caller replaces it. */
function useDate({ value, onChange }: Pick<DateInputFieldProps, 'value' | 'onChange'>) {
  // The last text that came from the caller or was reported to it. If the user deletes the day of
  // "2008-03-10", "" is reported and stored here; when it returns as `value`, it is equal, so the
  // parts still in the field stay.
  const [lastValue, setLastValue] = useState(value);
  const [date, setDate] = useState(() => dateOf(value));
  // Adjusts the state during rendering, so the old date isn't painted first. A caller that doesn't
  // take over a reported text gets its own `value` put back into the field.
  if (value !== lastValue) {
    setLastValue(value);
    setDate(dateOf(value));
  }
  const report = (typed: string) => {
    // The effect also runs on mounting and after a new `value`, when the caller already knows the
    // text.
    if (typed === lastValue) return;
    setLastValue(typed);
    onChange(typed);
  };
  return { date, setDate: (next: CalendarDate | null) => setDate(next), report };
}

/** While a date is typed, React Aria's field keeps the last complete one. The form gets "" instead. */
function TypedDateReporter({ report }: { report: (typed: string) => void }) {
  // The context comes from `DateField`, so this component must be rendered inside it.
  const state = use(DateFieldStateContext);
  const typed = state ? typedDate(state) : '';
  // `report` is a new function at each render. As an effect event, the latest one is called
  // without making the effect run again.
  const reportTyped = useEffectEvent(report);
  useEffect(() => reportTyped(typed), [typed]);
  return null;
}

function usePicker(
  { label, value, earliest, latest, onChange }: DateInputFieldProps,
  box: { current: Element | null },
) {
  // A ref, as nothing on the screen depends on it. It keeps a second press from opening another
  // dialog.
  const isOpen = useRef(false);
  return async () => {
    if (isOpen.current) return;
    isOpen.current = true;
    const picked = await showDatePickerDialog(box.current, { label, initial: value, earliest, latest });
    isOpen.current = false;
    // Undefined after closing without a choice: the value stays as it was.
    if (picked) onChange(picked);
  };
}
