// For tests in Node: the worker's services with a cache in memory and a stubbed back end.
import { vi } from 'vitest';
import { memoryDatabase } from '../database/node';
import { tables } from '../models/entities';
import { memorySecrets } from '../platform/secrets';
import { loadSettings } from '../shared/environment';
import { createServices } from './create-services';
import type { Services } from './services';
import { SessionStore } from './session';

export interface SentRequest {
  verb: string;
  /** Without the game's host and the cache buster: "/motorsport/2026/games?page=1". */
  path: string;
  body: unknown;
}

type Reply = { status?: number; body?: unknown; version?: string };

/** The back end replies what `answer` resolves to. The user "me" is signed in. */
export async function testServices(answer: (sent: SentRequest) => Reply | Promise<Reply> = () => ({ body: {} })) {
  // The stub below fills this array and `reports` gets every reported error. Both are returned as
  // they are, so a test also sees what is added after this function has resolved.
  const sent: SentRequest[] = [];
  const reports: unknown[] = [];
  vi.stubGlobal('fetch', async (url: string, { method = 'GET', body, signal }: RequestInit) => {
    const path = url
      .replace('http://game', '')
      .replace(/\?v=1&?/, '?')
      .replace(/\?$/, '');
    // JSON is parsed, so that tests can compare objects. Other bodies, such as a Blob, are passed
    // on as they are.
    const request = { verb: method, path, body: typeof body === 'string' ? JSON.parse(body) : body };
    sent.push(request);
    // Settles only by rejecting, when the caller aborts. Without it, an `answer` that stays
    // pending would hold the request forever, whatever time limit the caller sets.
    const givenUp = new Promise<never>((_, reject) => signal?.addEventListener('abort', reject));
    const reply = await Promise.race([answer(request), givenUp]);
    return new Response(reply.body === undefined ? null : JSON.stringify(reply.body), {
      status: reply.status ?? 200,
      headers: { 'x-api-version': reply.version ?? '3.0.0' },
    });
  });
  const services = createServices({
    settings: loadSettings({
      VITE_API_HOST: 'http://game',
      VITE_ACCOUNT_API_HOST: 'http://account',
      VITE_APP_UID: 'test',
      VITE_SITE_URL: 'http://app',
      VITE_SETTINGS: '{"options":{"protectedData":false}}',
    }),
    database: await memoryDatabase(tables),
    session: await SessionStore.open(memorySecrets()),
    report: (error) => void reports.push(error),
  });
  await signIn(services, 'me');
  return { services, sent, reports };
}

/**
 * With a null `id`, the `&&` makes both tokens null too, which signs the user out. The rest of the
 * state is kept.
 */
export const signIn = (services: Services, id: string | null) =>
  services.session.replace({
    ...services.session.state,
    id,
    headerToken: id && `token of ${id}`,
    externalHeaderToken: id && `account token of ${id}`,
  });
