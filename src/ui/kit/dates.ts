// Converts dates between texts like "2008-03-10" and what React Aria's controls use.
import { type CalendarDate, parseDate } from '@internationalized/date';
import type { DateFieldState } from 'react-aria-components/DateField';

/** Null for a text that isn't a date. */
export function dateOf(text: string | undefined): CalendarDate | null {
  try {
    return text ? parseDate(text) : null;
  } catch {
    return null;
  }
}

/** The date in a field; "" while a part is missing or has too few digits, or if there is no such day. */
export function typedDate({ segments, value }: Pick<DateFieldState, 'segments' | 'value'>): string {
  const isComplete = segments.every(
    ({ type, isPlaceholder, value: part }) =>
      (type !== 'year' && type !== 'month' && type !== 'day') || (!isPlaceholder && part === value?.[type]),
  );
  return value && isComplete && value.year >= 1000 ? value.toString() : '';
}
