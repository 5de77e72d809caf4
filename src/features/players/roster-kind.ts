// With what the game around a player is played: a page says "team" or "teams", as its address does.
export const isTeamKind = (kind: string | undefined) => kind === 'team' || kind === 'teams';
export const isLineupKind = (kind: string | undefined) => kind === 'lineup' || kind === 'lineups';
