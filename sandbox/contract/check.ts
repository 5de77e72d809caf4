// Compares requests and replies with the back ends' contract. Both functions return the first fault, or undefined.
import * as v from 'valibot';
import { accountCalls } from './account-calls';
import { type Contract, exactly, mayHold } from './call';
import { deviceCalls, subscriptionCalls } from './device-calls';
import { gameCalls } from './game-calls';
import { leaderboardCalls } from './leaderboard-calls';
import { playerCalls } from './player-calls';
import { rosterCalls } from './roster-calls';
import { seasonCalls } from './season-calls';
import { userCalls } from './user-calls';
import { instant, text } from './values';
import { verificationCalls } from './verification-calls';
import { walletCalls } from './wallet-calls';

interface SentRequest {
  query: URLSearchParams;
  /** By their names in small letters. */
  headers: Record<string, unknown>;
  /** The parsed JSON, or the form. */
  body?: unknown;
}

interface BackEnd {
  calls: Contract;
  headers: v.GenericSchema;
  /** Keys that every call may have in its query. */
  commonParams?: string[];
  refusal: v.GenericSchema;
}

const version = v.pipe(text, v.regex(/^\d/));
const word = v.pipe(text, v.regex(/^\S+$/));

const clientHeaders = {
  accept: v.literal('application/json'),
  'content-type': v.pipe(
    text,
    v.regex(/^(application\/json(; ?charset=utf-8)?|multipart\/form-data; ?boundary=\S+)$/i),
  ),
  'x-version': version,
  'x-build': version,
  'x-app-uid': v.pipe(text, v.regex(/^[\w-]{43}$/)),
  'x-project': word,
  'x-system': word,
  /** Empty if the app couldn't get a token, and missing if it doesn't use any. */
  'x-firebase-appcheck': v.optional(text),
};

/** The token of a signed-in user has no word such as "Bearer" before it. */
const headersWith = (tokenHeader: string) => v.looseObject({ ...clientHeaders, [tokenHeader]: v.optional(word) });

const refusal = {
  error_code: v.number(),
  error: text,
  /** In a list, or by the fields that they are about. */
  errors: v.union([
    v.array(mayHold({ title: v.union([text, v.array(text)]), detail: text })),
    v.record(text, v.array(text)),
  ]),
};

const backEnds: Record<string, BackEnd> = {
  '/account/api/v1': {
    calls: { ...accountCalls, ...deviceCalls, ...verificationCalls, ...walletCalls },
    headers: headersWith('authorization'),
    refusal: mayHold({
      ...refusal,
      message: text,
      status: text,
      suspended_at: instant,
      suspended_until: instant,
      data: mayHold({ attributes: mayHold({ errors: v.record(text, v.array(text)) }) }),
    }),
  },
  '/game': {
    calls: {
      ...seasonCalls,
      ...playerCalls,
      ...subscriptionCalls,
      ...userCalls,
      ...rosterCalls,
      ...gameCalls,
      ...leaderboardCalls,
    },
    headers: headersWith('x-auth-token'),
    commonParams: ['v', 'force_user_external_id'],
    refusal: mayHold(refusal),
  },
};

const routes = Object.entries(backEnds).flatMap(([root, backEnd]) =>
  Object.entries(backEnd.calls).map(([name, call]) => {
    const path = name.replace(/:\w+(\(.+?\))?/g, (_, choice) => choice ?? '[^/]+').replace(' ', ` ${root}`);
    return { pattern: new RegExp(`^${path}$`), order: name.split(':').length, call, backEnd };
  }),
);
// Fixed paths come first: 'accounts/close' doesn't contain an account's id.
routes.sort((one, other) => one.order - other.order);

const findRoute = (name: string) => routes.find(({ pattern }) => pattern.test(name));

function describe(issue: v.BaseIssue<unknown>) {
  if (issue.expected === 'never') return 'is not known';
  if (issue.received === 'undefined') return 'is missing';
  return `is wrong: ${issue.message}`;
}

function faultIn(call: string, part: string, schema: v.GenericSchema, value: unknown) {
  const issue = v.safeParse(schema, value).issues?.[0];
  if (!issue) return;
  const key = v.getDotPath(issue);
  return `${call}: ${key ? `"${key}" in the ${part}` : `the ${part}`} ${describe(issue)}`;
}

/** Keys that are repeated or end in "[]" have a list. */
const readQuery = (query: URLSearchParams) =>
  Object.fromEntries(
    [...new Set(query.keys())].map((key) => {
      const values = query.getAll(key);
      return [key, key.endsWith('[]') || values.length > 1 ? values : values[0]];
    }),
  );

export function requestFault(method: string, path: string, { query, headers, body }: SentRequest) {
  const name = `${method} ${path}`;
  const route = findRoute(name);
  if (!route) return `${name}: there is no such call`;
  const { call, backEnd } = route;
  const ownQuery = new URLSearchParams([...query].filter(([key]) => !backEnd.commonParams?.includes(key)));
  return (
    faultIn(name, 'headers', backEnd.headers, headers) ??
    faultIn(name, 'headers', call.headers ?? v.unknown(), headers) ??
    faultIn(name, 'query', call.query ?? exactly({}), readQuery(ownQuery)) ??
    faultIn(name, 'body', call.body ?? v.undefined(), body)
  );
}

export function replyFault(method: string, path: string, status: number, body: unknown) {
  const name = `${method} ${path}`;
  const route = findRoute(name);
  if (!route) return `${name}: there is no such call`;
  const { call, backEnd } = route;
  if (status < 300) return faultIn(name, 'reply', call.reply, body);
  const fault = faultIn(name, 'refusal', call.refusal ?? backEnd.refusal, body);
  // A call with refusals of its own can also send the general ones.
  return fault && faultIn(name, 'refusal', backEnd.refusal, body) && fault;
}
