// How high the list of competitions may get beside its button, in pixels.

const ROW = 44;
const TITLES = 60;
const EDGES = 20;
const NO_FAVOURITES = 110;
const HIGHEST = 375;

export const competitionPopoverHeight = (count: number, hasFavourites: boolean) =>
  Math.min(count * ROW + TITLES + EDGES + (hasFavourites ? 0 : NO_FAVOURITES), HIGHEST);
