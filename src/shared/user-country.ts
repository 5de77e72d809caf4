// Whether a user may enter a game that is only for some countries.

/** An empty list allows all users. Otherwise, the user's country has to be known and listed. */
export const allowsUserCountry = (countries: readonly string[], userCountry: string | null | undefined) =>
  !countries.length || (typeof userCountry === 'string' && countries.includes(userCountry));
