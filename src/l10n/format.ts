// Formats numbers, money and times in the user's language: `const { formatPoints } = useFormat()`.
import type { Separators } from '../shared/money';
import { countdownParts, twoDigits } from '../shared/times';
import type { Language } from './catalogues';
import { type DateUse, dateFormatter } from './format-dates';
import { useLanguage } from './language';
import { numberFormat } from './number-format';

/** Most formats show "-" for a missing value. */
type Maybe<Value> = Value | null | undefined;

export type Formats = ReturnType<typeof makeFormats>;

const formatsByLanguage = new Map<Language, Formats>();

/** The formats of a language, for code outside React. The same ones at every call. */
export function formatsOf(language: Language): Formats {
  const formats = formatsByLanguage.get(language) ?? makeFormats(language);
  formatsByLanguage.set(language, formats);
  return formats;
}

export const useFormat = (): Formats => formatsOf(useLanguage().language);

const compact = new Intl.NumberFormat('en', { notation: 'compact' });
/** A hundred thousand dollars, in hundredths. */
const LONG_BALANCE = 10_000_000;

const signOf = (value: number) => (value > 0 ? '+' : value < 0 ? '-' : '');

/** Makes a value at its first use, and keeps it. Some formats take a slow phone milliseconds, and the first pages do without them. */
function onFirstUse<Value extends object>(make: () => Value): () => Value {
  let made: Value | undefined;
  return () => {
    made ??= make();
    return made;
  };
}

function makeFormats(language: Language) {
  const decimal = numberFormat(language, { maximumFractionDigits: 3 });
  const points = numberFormat(language, { maximumFractionDigits: 2 });
  const tenths = numberFormat(language, { maximumFractionDigits: 1 });
  const winShare = numberFormat(language, { minimumFractionDigits: 3, maximumFractionDigits: 3 });
  const money = numberFormat(language, { minimumFractionDigits: 2 });
  const percent = numberFormat(language, { style: 'percent' });
  const oneDecimal = { minimumFractionDigits: 1, maximumFractionDigits: 1 };
  const exactPercent = numberFormat(language, { style: 'percent', ...oneDecimal });
  const average = numberFormat(language, oneDecimal);
  const price = numberFormat(language, { ...oneDecimal, useGrouping: false });
  const teamValue = numberFormat(language, { minimumFractionDigits: 1, maximumFractionDigits: 3 });

  const daysLeft = numberFormat(language, { style: 'unit', unit: 'day', unitDisplay: 'narrow' });
  const hoursLeft = numberFormat(language, { style: 'unit', unit: 'hour', unitDisplay: 'narrow' });
  const names = onFirstUse(() => new Intl.ListFormat(language === 'en' ? 'en-GB' : language));
  const countries = onFirstUse(() => new Intl.DisplayNames(language, { type: 'region' }));
  const separators = onFirstUse(() => separatorsOf(decimal));

  const formatCurrency = (hundredths: number, code: string) => {
    const isCurrency = /^[a-z]{3}$/i.test(code); // a service may count in something else, such as "credits"
    if (!isCurrency) return `${money.format(hundredths / 100)} ${code}`;
    const style = { style: 'currency', currency: code, currencyDisplay: 'narrowSymbol' } as const;
    return numberFormat(language, style).format(hundredths / 100);
  };
  const formatBalance = (hundredths: Maybe<number>) => (hundredths == null ? '-' : formatCurrency(hundredths, 'usd'));

  const dates: { [Use in DateUse]?: (date: Date) => string } = {};
  const formatDate = (use: DateUse, date: Date) => {
    const format = dates[use] ?? dateFormatter(language, use);
    dates[use] = format;
    return format(date);
  };

  return {
    /** A plain number: "1,234.567". */
    formatDecimal: (value: number | bigint) => decimal.format(value),

    /** Points and scores, at most two decimals. */
    formatPoints: (value: Maybe<number>) => (value == null ? '-' : points.format(value)),

    /** Where one decimal is enough: 7.26 gives "7.3". */
    formatTenths: (value: number) => tenths.format(value),

    /** An average always has one decimal, so that those of a column can be compared: 163 gives "163.0". */
    formatAverage: (value: number) => average.format(value),

    /** The share of its matches that a team has won: 0.6098 gives ".610". */
    formatWinShare: (value: number) => winShare.format(value).replace(/^0/, ''),

    /** "+12.5", "-3", "0". */
    formatSignedPoints: (value: number, { hidePlus = false } = {}) =>
      (value > 0 && hidePlus ? '' : signOf(value)) + points.format(Math.abs(value)),

    /** A share in whole percent: 12.34 gives "12%", or "+12%" with `showSign`, or always one decimal with `isExact`: "12.3%", "27.0%". */
    formatPercent: (value: number, { showSign = false, isExact = false } = {}) =>
      (showSign && value > 0 ? '+' : '') + (isExact ? exactPercent : percent).format(value / 100),

    /** How many percent of the users have picked something: "12%", but "<5%" below 5. */
    formatShare: (value: number) => (value < 5 ? `<${percent.format(0.05)}` : percent.format(value / 100)),

    /** Ranks and large counts, in every language alike: "1.5K". */
    formatCompact: (value: number) => (value < 1000 ? String(value) : compact.format(value)), // most are small, and this is slow

    /** A place in a ranking: "#1,234", or "-" below 1. */
    formatPlace: (place: Maybe<number>) => (place && place > 0 ? `#${decimal.format(place)}` : '-'),

    /** A player's price: 450 gives "$4.5M". Plus and minus are shown only with `showSign`; `isExact` shows the smallest changes. */
    formatPrice: (hundredths: number, { showSign = false, isExact = false } = {}) =>
      `${showSign ? signOf(hundredths) : ''}$${(isExact ? teamValue : price).format(Math.abs(hundredths) / 100)}M`,

    /** What a team or a budget is worth, to the last hundredth: "$1,002.55M". */
    formatTeamValue: (hundredths: Maybe<number>, unit: 'M' | 'm' = 'M') =>
      hundredths == null ? '-' : `$${teamValue.format(hundredths / 100)}${unit}`,

    /** Money of an account: -1250 gives "-$12.50". */
    formatSignedDollars: (hundredths: Maybe<number>) =>
      hundredths == null ? '-' : `${hundredths < 0 ? '-' : ''}$${money.format(Math.abs(hundredths) / 100)}`,

    /** A balance to the cent: "$12.50". */
    formatBalance,

    /** A balance where there is little room: from $100,000 on, it is rounded: "$123K". */
    formatBalanceShort: (hundredths: Maybe<number>) =>
      hundredths != null && Math.abs(hundredths) >= LONG_BALANCE
        ? `${hundredths < 0 ? '-' : ''}$${compact.format(Math.abs(hundredths) / 100)}`
        : formatBalance(hundredths),

    /** The amount of a transaction in its own currency: "-$12.50", "AU$12.50". */
    formatTransactionAmount: (hundredths: number, currencyCode: string) =>
      currencyCode.toLowerCase() === 'aud'
        ? formatCurrency(hundredths, currencyCode).replace('$', 'AU$')
        : formatCurrency(hundredths, currencyCode),

    formatDate,

    /** The time left as "07:04:09"; from a day on, the day of the deadline. */
    formatCountdown(deadline: Date, remaining: Maybe<number>) {
      const left = Math.max(remaining ?? 0, 0);
      const { days, hours, minutes, seconds } = countdownParts(left);
      return days ? formatDate('day', deadline) : [hours, minutes, seconds].map(twoDigits).join(':');
    },

    /** The time left where there is no room for seconds: "3d 5h", and nothing smaller. */
    formatDaysLeft(remaining: number) {
      const { days, hours } = countdownParts(remaining);
      return `${daysLeft.format(days)} ${hoursLeft.format(hours)}`;
    },

    /** "24h". */
    formatHours: (hours: number) => hoursLeft.format(hours),

    /** A country's name, or its code if that is unknown. */
    formatCountry: (code: string) => (/^[a-z]{2}$/i.test(code) && countries().of(code.toUpperCase())) || code,

    /** "TE1, TE2 and TE5". */
    formatNames: (values: readonly string[]) => names().format(values),

    /** A label inside a sentence: "raceweek". German nouns keep their capital. */
    formatNoun: (label: string) => (language === 'de' ? label : label.toLowerCase()),

    /** What the language puts between thousands and before decimals. */
    get separators() {
      return separators();
    },
  };
}

function separatorsOf(format: Intl.NumberFormat): Separators {
  const find = (type: string) => format.formatToParts(1234.5).find((part) => part.type === type)?.value ?? '';
  return { group: find('group'), decimal: find('decimal') };
}
