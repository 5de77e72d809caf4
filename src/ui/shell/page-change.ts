let lastPage: string | undefined;

/** Remembers the page that is shown. True if it has replaced another one: on the first page, the browser sets the focus. */
export function recordPageChange(page: string): boolean {
  const hasChanged = lastPage !== undefined && lastPage !== page;
  lastPage = page;
  return hasChanged;
}
