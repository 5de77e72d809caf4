// Whether a page with a player is about teams or about lineups.
export const isTeamKind = (kind: string | undefined) => kind === 'team' || kind === 'teams';
export const isLineupKind = (kind: string | undefined) => kind === 'lineup' || kind === 'lineups';
