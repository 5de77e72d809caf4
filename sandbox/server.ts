// Plays the back ends on this machine, serves the built app beside them, and has levers for tests and for trying things.
import { createReadStream, existsSync, statSync } from 'node:fs';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { accountService } from './account-service';
import { advance } from './advance';
import { gameBackEnd } from './game-back-end';
import { type Answer, compileRoutes, type Routes, readBody, type SandboxRequest } from './http';
import { Levers } from './levers';
import { pictureAt } from './pictures';
import { sessionRoutes } from './session-routes';
import type { World } from './world';

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.woff2': 'font/woff2',
  '.wasm': 'application/wasm',
};

const routes: Routes<World> = { ...sessionRoutes, ...gameBackEnd, ...accountService };
export const matchBackEnd = compileRoutes(routes);

export interface SandboxOptions {
  /** The folder of the built app. */
  app?: string;
  port?: number;
  /** Only this machine can reach it unless another address is named. */
  host?: string;
}

export async function startSandbox({ app, port = 0, host = '127.0.0.1' }: SandboxOptions = {}) {
  const levers = new Levers();
  const server = createServer((request, response) => {
    serve(levers, app, request, response).catch((error: unknown) => {
      console.error(error);
      response.writeHead(500).end();
    });
  });
  await new Promise<void>((done, failed) => server.once('error', failed).listen(port, host, done));
  const address = server.address();
  const actual = typeof address === 'object' && address ? address.port : port;
  return { url: `http://${host}:${actual}`, levers, stop: () => stop(server) };
}

const stop = (server: Server) =>
  new Promise<void>((done) => {
    server.close(() => done());
    server.closeAllConnections();
  });

async function serve(levers: Levers, app: string | undefined, incoming: IncomingMessage, response: ServerResponse) {
  const url = new URL(incoming.url ?? '/', 'http://sandbox');
  const method = incoming.method ?? 'GET';
  const path = url.pathname;
  const body = await readBody(incoming);
  const request: SandboxRequest = {
    method,
    path,
    query: url.searchParams,
    headers: incoming.headers,
    body,
    params: {},
  };
  const picture = pictureAt(path);
  if (picture) return void response.writeHead(200, { 'content-type': 'image/svg+xml' }).end(picture);
  if (path.startsWith('/sandbox/')) return levers.serve(request, response);
  const found = matchBackEnd(method, path);
  if (!found && !/^\/(game|account)\//.test(path)) return serveFile(app, path, response);
  if (!(await levers.receive(request, response))) return;
  advance(levers.world, levers.now());
  const answer = found
    ? await found.answer({ ...request, params: found.params }, levers.world)
    : { status: 404, body: {} };
  send(response, answer);
}

export function send(response: ServerResponse, { status = 200, body, headers }: Answer) {
  response.writeHead(status, { 'content-type': 'application/json', 'x-api-version': '3.0.0', ...headers });
  response.end(body === undefined ? undefined : JSON.stringify(body));
}

/** For who follows a link of the app to the terms, the rules and the like. */
const noSite = "The game's own web site would show this page. The sandbox has none.";

function serveFile(app: string | undefined, path: string, response: ServerResponse) {
  const file = app && join(app, normalize(decodeURIComponent(path === '/' ? '/index.html' : path)));
  if (!file?.startsWith(app ?? '') || !existsSync(file) || !statSync(file).isFile())
    return void response.writeHead(404, { 'content-type': 'text/plain' }).end(noSite);
  const isNamedByContent = path.startsWith('/assets/');
  response.writeHead(200, {
    'content-type': types[extname(file)] ?? 'application/octet-stream',
    'cache-control': isNamedByContent ? 'max-age=31536000, immutable' : 'no-cache',
  });
  createReadStream(file).pipe(response);
}
