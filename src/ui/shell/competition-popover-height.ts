// How high the list of competitions may get beside its button, in pixels.

const ROW = 44;
const TITLES = 60;
const EDGES = 20;
const NO_FAVOURITES = 110;
const MAX_HEIGHT = 375;

export const competitionPopoverHeight = (competitionCount: number, hasFavourites: boolean) =>
  Math.min(competitionCount * ROW + TITLES + EDGES + (hasFavourites ? 0 : NO_FAVOURITES), MAX_HEIGHT);
