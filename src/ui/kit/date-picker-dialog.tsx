// `showDatePickerDialog` lets the user pick a day and promises it, as "2008-03-10"; nothing when they turn away.
import type { DateCalendarProps } from './date-calendar';
import { lazyComponent } from './lazy-component';
import { showPopover } from './overlays';

const DateCalendar = lazyComponent(async () => (await import('./date-calendar')).DateCalendar);

export const showDatePickerDialog = (anchor: Element | null, options: Omit<DateCalendarProps, 'onPicked'>) =>
  showPopover<string>(anchor, (close) => <DateCalendar {...options} onPicked={close} />, { label: options.label });
