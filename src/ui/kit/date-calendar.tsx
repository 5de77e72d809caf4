// The calendar of `showDatePickerDialog`, with a button that confirms the chosen day.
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
import styles from './date-calendar.module.css';
import { dateOf } from './dates';
import { Icon } from './icon';
import { KitButton } from './kit-button';

/**
 * Days go in and out as text such as "2008-03-10"; only the calendar inside works with
 * `CalendarDate`. The dialog passes all of these on except `onPicked`, for which it uses its own
 * closing function.
 */
export type DateCalendarProps = {
  label: string;
  /**
   * Selected at first. Without it, or with a text that isn't a date, no day is selected.
   */
  initial?: string;
  /**
   * Has to be a valid date: `parseDate` throws on anything else.
   */
  earliest?: string;
  /**
   * Goes through `dateOf`, so a missing or unreadable text means no upper limit.
   */
  latest?: string;
  /**
   * Called by the confirming button, not by a click on a day.
   */
  onPicked: (date?: string) => void;
};

/** More than there are between `earliest` and `latest`, so that all are offered. */
const allYears = 400;

export function DateCalendar({ label, initial, earliest = '1900-01-01', latest, onPicked }: DateCalendarProps) {
  const kit = useKitText();
  // `initial` is read once, when the calendar appears; later changes of it have no effect. While
  // this is null, the button is disabled, so a confirmed day is never undefined.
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
                  // By itself, the picker would also change the day and month.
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
        onPress={() => onPicked(picked?.toString())}
      />
    </div>
  );
}

/**
 * The part of the month and year pickers' render values that `Choice` needs. `value` is the `id`
 * of the selected item.
 */
type ChoiceProps = {
  'aria-label': string;
  value: string | number;
  /**
   * Receives an item's `id`, not a year. For years, the caller uses it as an index into `items` to
   * find the year.
   */
  onChange: (key: number) => void;
  items: readonly { id: number; formatted: string }[];
};

/**
 * A native select, whose values are texts: choosing the item with id 4 gives "4", which `Number`
 * turns back into the id 4 that the pickers expect.
 */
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
