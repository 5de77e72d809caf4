// Where a user was when a back end ended the session, and what was set there, such as its filters. Whoever logs in again goes on
// there; nobody else ever sees it. Each tab has its own.
import { forTab } from '../platform/storage';

interface Visit {
  userId: string;
  address: string;
  extras: Readonly<Record<string, unknown>>;
}

const STORED_AS = 'interrupted-visit';

let visit = forTab.find<Visit>(STORED_AS);

export function keepVisit(next: Visit | undefined) {
  visit = next;
  forTab.keep(STORED_AS, next);
}

export const visitOf = (userId: string | null | undefined) => (visit?.userId === userId ? visit : undefined);
