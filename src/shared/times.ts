// Rules about time. Instants are Dates; a day of the calendar, such as a date of birth, is a text like "2008-03-10",
// which means the same in every time zone and compares as it stands.

const second = 1000;
const minute = 60 * second;
const hour = 60 * minute;
const day = 24 * hour;

/** The four numbers of a countdown: 25 hours are 1 day and 1 hour. */
export const countdownParts = (milliseconds: number) => ({
  days: Math.trunc(milliseconds / day),
  hours: Math.trunc((milliseconds % day) / hour),
  minutes: Math.trunc((milliseconds % hour) / minute),
  seconds: Math.trunc((milliseconds % minute) / second),
});

export const twoDigits = (value: number) => String(value).padStart(2, '0');

/** The day that the user's calendar shows at an instant. */
export const calendarDay = (instant: Date) =>
  [
    String(instant.getFullYear()).padStart(4, '0'),
    twoDigits(instant.getMonth() + 1),
    twoDigits(instant.getDate()),
  ].join('-');

/** Whether someone born on a day has had the birthday that makes them so many years old. */
export function isAtLeastYearsOld(born: string, years: number, today: string) {
  const birthday = String(Number(born.slice(0, 4)) + years).padStart(4, '0') + born.slice(4);
  return birthday <= today;
}

/** Adds months. Days that the last month lacks run into the next one: 31 August and 6 months make 3 March. */
export function monthsLater(instant: Date, months: number): Date {
  const later = new Date(instant);
  later.setUTCMonth(later.getUTCMonth() + months);
  later.setUTCMilliseconds(0);
  return later;
}
