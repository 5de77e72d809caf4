// How a language writes numbers.

/** Groups thousands in every language: by default, Spanish and Italian write "1000". What rounds to 0 has no minus. */
export const numberFormat = (language: string, options: Intl.NumberFormatOptions) =>
  new Intl.NumberFormat(language, { useGrouping: 'always', signDisplay: 'negative', ...options });
