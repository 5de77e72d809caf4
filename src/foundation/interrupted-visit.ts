// Where a user was when a back end ended the session, and what was set there, such as picks that aren't saved. Whoever logs in
// again goes on there; nobody else ever sees it. Each tab has its own.

interface Visit {
  userId: string;
  address: string;
  extras: Readonly<Record<string, unknown>>;
}

const STORED_AS = 'interrupted-visit';

let visit = recall();

// A browser that keeps nothing forgets it with the page.

function recall(): Visit | undefined {
  try {
    return JSON.parse(sessionStorage.getItem(STORED_AS) ?? 'null') ?? undefined;
  } catch {
    return undefined;
  }
}

export function keepVisit(next: Visit | undefined) {
  visit = next;
  try {
    if (next) sessionStorage.setItem(STORED_AS, JSON.stringify(next));
    else sessionStorage.removeItem(STORED_AS);
  } catch {}
}

export const visitOf = (userId: string | null | undefined) => (visit?.userId === userId ? visit : undefined);
