// Days of the calendar between their text, "2008-03-10", and what the date controls work with.
import { type CalendarDate, parseDate } from '@internationalized/date';
import type { DateFieldState } from 'react-aria-components/DateField';

/** Nothing for a text that names no day. */
export function dateOf(text: string | undefined): CalendarDate | null {
  try {
    return text ? parseDate(text) : null;
  } catch {
    return null;
  }
}

/** The day that stands in a field; "" while a part of it is missing, has too few digits, or makes no day of the calendar. */
export function typedDate({ segments, value }: Pick<DateFieldState, 'segments' | 'value'>): string {
  const isTyped = segments.every(
    ({ type, isPlaceholder, value: part }) =>
      (type !== 'year' && type !== 'month' && type !== 'day') || (!isPlaceholder && part === value?.[type]),
  );
  return value && isTyped && value.year >= 1000 ? value.toString() : '';
}
