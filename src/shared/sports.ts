// The sports that the app knows. What is shown of another one, each place says by itself.

const sports = ['motorsport', 'football', 'basketball'] as const;
export type Sport = (typeof sports)[number];

export const sportOf = (competition: { sportUuid: string } | undefined): Sport | undefined =>
  sports.find((sport) => sport === competition?.sportUuid);
