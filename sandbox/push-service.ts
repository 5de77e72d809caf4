// Plays the service that brings push messages: every browser has a token, and gets its messages while the app is open there.
import { randomUUID } from 'node:crypto';
import type { ServerResponse } from 'node:http';
import type { SandboxRequest } from './http';

const COOKIE = 'push-token';
const KEEP_S = 365 * 86_400;

export class PushService {
  private readonly listening = new Map<string, ServerResponse>();
  /** What waits for a browser in which the app isn't open. */
  private readonly waiting = new Map<string, string[]>();

  /** The browser keeps its token, as a phone does, until it asks for another one. */
  connect({ method, headers }: SandboxRequest, response: ServerResponse) {
    const known = new RegExp(`${COOKIE}=([\\w-]+)`).exec(headers.cookie ?? '')?.[1];
    const token = (method !== 'DELETE' && known) || randomUUID();
    if (known && known !== token) this.listening.get(known)?.end(); // the page connects again, with the new one
    const isListener = headers.accept === 'text/event-stream';
    response.writeHead(200, {
      'content-type': isListener ? 'text/event-stream' : 'application/json',
      'cache-control': 'no-cache',
      'set-cookie': `${COOKIE}=${token}; Path=/sandbox/push; Max-Age=${KEEP_S}; HttpOnly; SameSite=Strict`,
    });
    if (!isListener) return void response.end(JSON.stringify({ token }));
    response.write(': connected\n\n');
    this.listening.set(token, response);
    response.on('close', () => this.listening.get(token) === response && this.listening.delete(token));
    for (const message of this.waiting.get(token) ?? []) response.write(message);
    this.waiting.delete(token);
  }

  send({ title = 'News from the paddock', body, ...about }: Record<string, unknown>, tokens: readonly string[]) {
    const data = Object.fromEntries(Object.entries(about).map(([name, value]) => [name, String(value)])); // it knows only texts
    const message = `data: ${JSON.stringify({ notification: { title, body }, data })}\n\n`;
    for (const token of tokens) {
      const response = this.listening.get(token);
      if (response) response.write(message);
      else this.waiting.set(token, [...(this.waiting.get(token) ?? []), message]);
    }
  }

  forget() {
    this.waiting.clear();
  }
}
