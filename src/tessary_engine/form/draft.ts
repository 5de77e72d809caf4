// Keeps what was typed into a form for as long as the browser's tab is open, so that a reload loses nothing. Never passwords.
// Forms that give the same name share what they have in common: an e-mail address is typed once. What a user types about
// themselves, under a name that begins with "own", goes when they sign out; whom a back end has signed out may go on.
import { currentSession, onSessionChange } from '../../foundation/session';
import { forTab } from '../../platform/storage';
import type { Form } from './form';

type Values = Record<string, string | boolean>;

const secrets: unknown[] = ['password', 'code'];

const keyOf = (name: string) => `draft:${name}`;

const readAll = (name: string): Values => forTab.find(keyOf(name)) ?? {};

export const readDraft = (name: string, form: Form): Values =>
  Object.fromEntries(Object.entries(readAll(name)).filter(([field]) => field in form));

export function keepDraft(name: string, form: Form, values: Values) {
  const safe = Object.entries(values).filter(([field]) => !secrets.includes(form[field]?.kind));
  forTab.keep(keyOf(name), { ...readAll(name), ...Object.fromEntries(safe) });
}

export const dropDraft = (name: string) => forTab.keep(keyOf(name), undefined);

function dropPersonalDrafts() {
  for (const key of forTab.names()) if (key.startsWith(keyOf('own'))) forTab.keep(key, undefined);
}

const OWNER = 'drafts-of';

function followSession() {
  const { userId, isEnded } = currentSession() ?? {};
  if (userId === undefined) return;
  const owner = forTab.findText(OWNER);
  if (userId === null ? !isEnded : owner !== userId && owner !== undefined) dropPersonalDrafts();
  if (userId !== null) forTab.keepText(OWNER, userId);
}
onSessionChange(followSession);
followSession();
