/** The pictures of a game that can be changed. */
export type ImageKind = 'avatar' | 'cover';
