// Dates and times by their use on a screen, in the user's language and in the device's time zone.
import type { Language } from './catalogues';

/** How English writes each date. The other languages show the same fields in their own order. */
const patterns = {
  time: 'HH:mm',
  day: 'dd MMM',
  dayOfYear: 'MMM d, y',
  fixtureDay: 'E, dd MMM, y',
  session: "E, dd MMM 'at' HH:mm",
  launch: "EEEE dd 'at' HH:mm",
  activity: "MMM, E dd 'at' HH:mm:ss",
  updated: 'dd/MM/yyyy, HH:mm',
} as const;

export type DateUse = keyof typeof patterns;

const fields: Record<string, Intl.DateTimeFormatOptions> = {
  EEEE: { weekday: 'long' },
  E: { weekday: 'short' },
  dd: { day: '2-digit' },
  d: { day: 'numeric' },
  MMM: { month: 'short' },
  MM: { month: '2-digit' },
  yyyy: { year: 'numeric' },
  y: { year: 'numeric' },
  HH: { hour: '2-digit', hourCycle: 'h23' },
  mm: { minute: '2-digit' },
  ss: { second: '2-digit' },
};
const quotedOrField = /'([^']*)'|([A-Za-z])\2*/g;

export function dateFormatter(language: Language, use: DateUse): (date: Date) => string {
  const pattern = patterns[use];
  const used = [...pattern.matchAll(quotedOrField)].map(([field]) => fields[field]);
  const format = new Intl.DateTimeFormat(language, Object.assign({}, ...used));
  if (language !== 'en') return (date) => format.format(date);
  return (date) => {
    const parts = new Map<string, string>(format.formatToParts(date).map(({ type, value }) => [type, value]));
    return pattern.replace(quotedOrField, (field, quoted?: string) => {
      const [type = ''] = Object.keys(fields[field] ?? {});
      return quoted ?? parts.get(type) ?? field;
    });
  };
}
