// Stands in for the push service: every browser has a token, and gets its messages while the app is open there.
import { randomUUID } from 'node:crypto';
import type { ServerResponse } from 'node:http';
import type { SandboxRequest } from './http';

const COOKIE = 'push-token';
const COOKIE_MAX_AGE_S = 365 * 86_400;

export class PushService {
  private readonly connections = new Map<string, ServerResponse>();
  /** Messages for browsers in which the app isn't open, by token. */
  private readonly queue = new Map<string, string[]>();

  /** The browser keeps its token, as a phone does, until a DELETE gives it a new one. */
  connect({ method, headers }: SandboxRequest, response: ServerResponse) {
    const currentToken = new RegExp(`${COOKIE}=([\\w-]+)`).exec(headers.cookie ?? '')?.[1];
    const token = (method !== 'DELETE' && currentToken) || randomUUID();
    if (currentToken && currentToken !== token) this.connections.get(currentToken)?.end(); // the page connects again, with the new token
    const isListener = headers.accept === 'text/event-stream';
    response.writeHead(200, {
      'content-type': isListener ? 'text/event-stream' : 'application/json',
      'cache-control': 'no-cache',
      'set-cookie': `${COOKIE}=${token}; Path=/sandbox/push; Max-Age=${COOKIE_MAX_AGE_S}; HttpOnly; SameSite=Strict`,
    });
    if (!isListener) return void response.end(JSON.stringify({ token }));
    response.write(': connected\n\n');
    this.connections.set(token, response);
    response.on('close', () => this.connections.get(token) === response && this.connections.delete(token));
    for (const message of this.queue.get(token) ?? []) response.write(message);
    this.queue.delete(token);
  }

  send({ title = 'News from the paddock', body, ...fields }: Record<string, unknown>, tokens: readonly string[]) {
    const data = Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, String(value)])); // the service sends only texts
    const message = `data: ${JSON.stringify({ notification: { title, body }, data })}\n\n`;
    for (const token of tokens) {
      const response = this.connections.get(token);
      if (response) response.write(message);
      else this.queue.set(token, [...(this.queue.get(token) ?? []), message]);
    }
  }
}
