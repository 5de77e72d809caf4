// `showDatePickerDialog` lets the user pick a day and promises it, as "2008-03-10"; nothing when they turn away.
import { type CalendarDate, parseDate } from '@internationalized/date';
import { useState } from 'react';
import { Button } from 'react-aria-components/Button';
import {
  Calendar,
  CalendarCell,
  CalendarGrid,
  CalendarMonthPicker,
  CalendarYearPicker,
} from 'react-aria-components/Calendar';
import { useKitText } from '../../l10n';
import styles from './date-picker-dialog.module.css';
import { dateOf } from './dates';
import { Icon } from './icon';
import { KitButton } from './kit-button';
import { type Close, showPopover } from './overlays';

type DatePickerOptions = {
  label: string;
  initial?: string;
  earliest?: string;
  latest?: string;
};

export const showDatePickerDialog = (anchor: Element | null, options: DatePickerOptions) =>
  showPopover<string>(anchor, (close) => <DatePickerDialogBody {...options} close={close} />, { label: options.label });

/** Enough years to offer all from the first day to the last. */
const allYears = 400;

function DatePickerDialogBody(props: DatePickerOptions & { close: Close<string> }) {
  const { label, initial, earliest = '1900-01-01', latest, close } = props;
  const kit = useKitText();
  const [picked, setPicked] = useState<CalendarDate | null>(() => dateOf(initial));
  return (
    <div className={styles.picker}>
      <Calendar
        aria-label={label}
        value={picked}
        onChange={setPicked}
        minValue={parseDate(earliest)}
        maxValue={dateOf(latest)}
      >
        {({ state }) => (
          <>
            <header className={styles.header}>
              <Button slot="previous" className={styles.step}>
                <Icon name="chevronRight" size={20} className={styles.previous} />
              </Button>
              <CalendarMonthPicker format="long">{(months) => <Choice {...months} />}</CalendarMonthPicker>
              <CalendarYearPicker visibleYears={allYears}>
                {(years) => (
                  // By itself it would go to the day and month of the first year.
                  <Choice
                    {...years}
                    onChange={(id) => state.setFocusedDate(state.focusedDate.set({ year: years.items[id]?.date.year }))}
                  />
                )}
              </CalendarYearPicker>
              <Button slot="next" className={styles.step}>
                <Icon name="chevronRight" size={20} />
              </Button>
            </header>
            <CalendarGrid className={styles.days} weekdayStyle="short">
              {(date) => <CalendarCell date={date} className={styles.day} />}
            </CalendarGrid>
          </>
        )}
      </Calendar>
      <KitButton
        label={kit('selectDate')}
        expanded
        enabled={picked !== null}
        onPress={() => close(picked?.toString())}
      />
    </div>
  );
}

type ChoiceProps = {
  'aria-label': string;
  value: string | number;
  onChange: (key: number) => void;
  items: readonly { id: number; formatted: string }[];
};

const Choice = ({ items, value, onChange, 'aria-label': label }: ChoiceProps) => (
  <select
    className={styles.choice}
    aria-label={label}
    value={value}
    onChange={({ target }) => onChange(Number(target.value))}
  >
    {items.map(({ id, formatted }) => (
      <option key={id} value={id}>
        {formatted}
      </option>
    ))}
  </select>
);
