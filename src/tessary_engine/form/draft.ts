// Keeps what was typed into a form, except passwords and codes, until it is sent or the browser's tab is closed. Forms with the same
// draft name share their common fields, such as the e-mail address. Names that begin with "own" are for personal details: those are
// deleted when the user signs out or another one signs in, but not when a back end ends the session.
import { currentSession, onSessionChange } from '../../foundation/store/session';
import { forTab } from '../../platform/storage';
import type { Form } from './form';

type Values = Record<string, string | boolean>;

const secretKinds: unknown[] = ['password', 'code'];

const keyOf = (name: string) => `draft:${name}`;

const readAll = (name: string): Values => forTab.find(keyOf(name)) ?? {};

export const readDraft = (name: string, form: Form): Values =>
  Object.fromEntries(Object.entries(readAll(name)).filter(([field]) => field in form));

export function keepDraft(name: string, form: Form, values: Values) {
  const safe = Object.entries(values).filter(([field]) => !secretKinds.includes(form[field]?.kind));
  forTab.keep(keyOf(name), { ...readAll(name), ...Object.fromEntries(safe) });
}

export const dropDraft = (name: string) => forTab.keep(keyOf(name), undefined);

function dropPersonalDrafts() {
  for (const key of forTab.names()) if (key.startsWith(keyOf('own'))) forTab.keep(key, undefined);
}

const OWNER_KEY = 'drafts-of';

function followSession() {
  const { userId, isEnded } = currentSession() ?? {};
  if (userId === undefined) return;
  const owner = forTab.findText(OWNER_KEY);
  if (userId === null ? !isEnded : owner !== userId && owner !== undefined) dropPersonalDrafts();
  if (userId !== null) forTab.keepText(OWNER_KEY, userId);
}
onSessionChange(followSession);
followSession();
