let last: string | undefined;

/** Notes which page is shown. Whether it has taken the place of another one: the first page is read as the browser likes. */
export function recordPageChange(page: string): boolean {
  const isNext = last !== undefined && last !== page;
  last = page;
  return isNext;
}
