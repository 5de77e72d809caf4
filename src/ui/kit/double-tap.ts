/** So soon, in milliseconds, a second tap of the same thumb still means what lay there before. */
const DOUBLE_TAP = 350;

/** Whether what has been there since then may be hit by a tap that wasn't meant for it. */
export const isNewToThumb = (since: number) => performance.now() - since < DOUBLE_TAP;
