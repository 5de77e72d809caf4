// Says what is wrong with a request to one of the back ends, or with a reply of theirs, as far as the contract tells.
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
  /** What the JSON text says, or the form. */
  body?: unknown;
}

interface BackEnd {
  calls: Contract;
  headers: v.GenericSchema;
  /** What may stand in the query of each call. */
  commonParams?: string[];
  /** How any call may refuse. */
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
  /** Empty when no token is to be had, and missing where the app doesn't ask for any. */
  'x-firebase-appcheck': v.optional(text),
};

/** The token comes as soon as somebody is signed in, with no word before it. */
const headersWith = (tokenHeader: string) => v.looseObject({ ...clientHeaders, [tokenHeader]: v.optional(word) });

const refusal = {
  error_code: v.number(),
  error: text,
  /** One after the other, or by the fields that they are about. */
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
    return { pattern: new RegExp(`^${path}$`), unknowns: name.split(':').length, call, backEnd };
  }),
);
// 'accounts/close' is no account's id.
routes.sort((one, other) => one.unknowns - other.unknowns);

const findRoute = (name: string) => routes.find(({ pattern }) => pattern.test(name));

function describe(issue: v.BaseIssue<unknown>) {
  if (issue.expected === 'never') return 'is not known';
  if (issue.received === 'undefined') return 'is missing';
  return `is wrong: ${issue.message}`;
}

function faultIn(call: string, place: string, schema: v.GenericSchema, value: unknown) {
  const issue = v.safeParse(schema, value).issues?.[0];
  if (!issue) return;
  const key = v.getDotPath(issue);
  return `${call}: ${key ? `"${key}" in the ${place}` : `the ${place}`} ${describe(issue)}`;
}

/** A key that comes several times is a list, and so is each that ends in "[]". */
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

/** A server that is out of order may answer anything, and one with nothing new answers without a body. */
export function replyFault(method: string, path: string, status: number, body: unknown) {
  const name = `${method} ${path}`;
  const route = findRoute(name);
  if (!route) return `${name}: there is no such call`;
  if (status >= 500 || status === 304) return;
  const { call, backEnd } = route;
  if (status < 300) return faultIn(name, 'reply', call.reply, body);
  const fault = faultIn(name, 'refusal', call.refusal ?? backEnd.refusal, body);
  return fault && faultIn(name, 'refusal', backEnd.refusal, body) && fault;
}
