// Who may take part in what is meant for some countries only.

/** Without a list, everyone may; with one, only who is known to be of one of its countries. */
export const allowsUserCountry = (countries: readonly string[], userCountry: string | null | undefined) =>
  !countries.length || (typeof userCountry === 'string' && countries.includes(userCountry));
