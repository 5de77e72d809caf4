// `showDatePickerDialog` lets the user pick a day and promises it, as "2008-03-10"; nothing when they turn away.
import type { DateCalendarProps } from './date-calendar';
import { showPopover } from './overlays';
import { part } from './part';

const DateCalendar = part(async () => (await import('./date-calendar')).DateCalendar);

export const showDatePickerDialog = (anchor: Element | null, options: Omit<DateCalendarProps, 'onPicked'>) =>
  showPopover<string>(anchor, (close) => <DateCalendar {...options} onPicked={close} />, { label: options.label });
