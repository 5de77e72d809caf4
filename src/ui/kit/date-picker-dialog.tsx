// `showDatePickerDialog` resolves to the day that the user picks, as "2008-03-10"; undefined if they close it without one.
import type { DateCalendarProps } from './date-calendar';
import { lazyComponent } from './lazy-component';
import { showPopover } from './overlays';

const DateCalendar = lazyComponent(async () => (await import('./date-calendar')).DateCalendar);

export const showDatePickerDialog = (anchor: Element | null, options: Omit<DateCalendarProps, 'onPicked'>) =>
  showPopover<string>(anchor, (close) => <DateCalendar {...options} onPicked={close} />, { label: options.label });
