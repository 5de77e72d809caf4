// Keeps what was typed into a form for as long as the browser's tab is open, so that a reload loses nothing. Never passwords.
// Forms that give the same name share what they have in common: an e-mail address is typed once. What a user types about
// themselves, under a name that begins with "own", goes when they sign out; whom a back end has signed out may go on.
import { currentSession, onSessionChange } from '../../foundation/session';
import type { Form } from './form';

type Values = Record<string, string | boolean>;

const secrets: unknown[] = ['password', 'code'];

const keyOf = (name: string) => `draft:${name}`;

/** Nothing where the browser keeps nothing. */
function readAll(name: string): Values {
  try {
    return JSON.parse(sessionStorage.getItem(keyOf(name)) ?? '{}') as Values;
  } catch {
    return {};
  }
}

export const readDraft = (name: string, form: Form): Values =>
  Object.fromEntries(Object.entries(readAll(name)).filter(([field]) => field in form));

export function keepDraft(name: string, form: Form, values: Values) {
  const safe = Object.entries(values).filter(([field]) => !secrets.includes(form[field]?.kind));
  try {
    sessionStorage.setItem(keyOf(name), JSON.stringify({ ...readAll(name), ...Object.fromEntries(safe) }));
  } catch {}
}

export function dropDraft(name: string) {
  try {
    sessionStorage.removeItem(keyOf(name));
  } catch {}
}

function dropOwn() {
  try {
    for (const key of Object.keys(sessionStorage)) if (key.startsWith(keyOf('own'))) sessionStorage.removeItem(key);
  } catch {}
}

const OWNER = 'drafts-of';

function followSession() {
  const { userId, isEnded } = currentSession() ?? {};
  if (userId === undefined) return;
  try {
    const owner = sessionStorage.getItem(OWNER);
    if (userId === null ? !isEnded : owner !== userId && owner !== null) dropOwn();
    if (userId !== null) sessionStorage.setItem(OWNER, userId);
  } catch {}
}
onSessionChange(followSession);
followSession();
