// The sports that the app knows. For another one, `sportOf` is undefined, and each caller has its own default.

const sports = ['motorsport', 'football', 'basketball'] as const;
export type Sport = (typeof sports)[number];

export const sportOf = (competition: { sportUuid: string } | undefined): Sport | undefined =>
  sports.find((sport) => sport === competition?.sportUuid);
