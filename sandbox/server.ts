// The sandbox stands in for the back ends, and serves the built app. Requests to `/sandbox` control it.
import { createReadStream, existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { accountService } from './account-service';
import { advance } from './advance';
import { notFound, refuse } from './answers';
import { replyFault } from './contract/check';
import { SandboxControls } from './controls';
import { gameBackEnd } from './game-back-end';
import { type Answer, compileRoutes, type Routes, readBody, type SandboxRequest } from './http';
import { withoutMalformedItems } from './malformed-items';
import { pictureAt } from './pictures';
import { sessionRoutes } from './session-routes';
import { sitePage } from './web-pages';
import type { World } from './world';

const contentTypes: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.woff2': 'font/woff2',
  '.wasm': 'application/wasm',
};

/**
 * If two of these define the same route, the later one wins.
 */
const routes: Routes<World> = { ...sessionRoutes, ...gameBackEnd, ...accountService };
const matchBackEnd = compileRoutes(routes);

export interface SandboxOptions {
  /** The folder of the built app. */
  app?: string;
  /**
   * With 0, the default, the system chooses a free port. The returned `url` has the actual one.
   */
  port?: number;
  /** Some lists hold malformed items, as real ones do. The app leaves them out, and reports each such reply as an error. */
  hasMalformedItems?: boolean;
}

/** Only this machine can reach the sandbox. */
const HOST = '127.0.0.1';

/**
 * Resolves once the server accepts connections, and rejects if it can't listen, for example
 * because the port is taken. Without `app` there is no build, so requests for files of the app get
 * a 404. With it, the folder must contain `assets`, or reading it throws.
 */
export async function startSandbox(options: SandboxOptions = {}) {
  const { app, port = 0, hasMalformedItems = true } = options;
  const controls = new SandboxControls(hasMalformedItems, app === undefined ? [] : readdirSync(join(app, 'assets')));
  const build = app === undefined ? undefined : openBuild(app);
  // Idle connections stay open: one that closes just as a request is sent would look like a lost answer.
  const server = createServer({ keepAliveTimeout: 0 }, (request, response) => {
    // Nothing awaits `serve`, so a failure has to be caught here. Otherwise the rejection would go
    // unhandled and the request would get no answer.
    serve(controls, build, request, response).catch((error: unknown) => {
      console.error(error);
      response.writeHead(500).end();
    });
  });
  await new Promise<void>((done, failed) => server.once('error', failed).listen(port, HOST, done));
  const address = server.address();
  const actualPort = typeof address === 'object' && address ? address.port : port;
  return { url: `http://${HOST}:${actualPort}`, controls, stop: () => stop(server, controls) };
}

/** Throws if a request or a reply has broken the back ends' contract: the app ignores some refusals. */
async function stop(server: Server, { contractFaults }: SandboxControls) {
  // `close` stops new connections but waits for open ones, and idle ones have no timeout here.
  // Cutting them off lets it finish.
  await new Promise<void>((done) => {
    server.close(() => done());
    server.closeAllConnections();
  });
  // Comes after the shutdown, so that the port is free even if this throws.
  if (contractFaults.length)
    throw new Error(['The contract of the back ends has been broken', ...contractFaults].join('\n'));
}

async function serve(
  controls: SandboxControls,
  build: Build | undefined,
  incoming: IncomingMessage,
  response: ServerResponse,
) {
  // The base only makes the relative address parseable; its host is not used.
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
  // Pictures, documents, the controls and the site's pages are answered before any fault is
  // applied, so simulated faults can't affect them, and they don't move the world on.
  const picture = pictureAt(path);
  if (picture) return void response.writeHead(200, { 'content-type': 'image/svg+xml' }).end(picture);
  const document = controls.world.accountService.documentFiles.get(path);
  if (document) return serveDocument(document, response);
  if (path.startsWith('/sandbox/')) return controls.serve(request, response);
  if (path.startsWith('/site/'))
    return void response.writeHead(200, { 'content-type': 'text/html' }).end(sitePage(path));
  if (!/^\/(game|account)\//.test(path)) {
    // Addresses of pages turn into `/index.html` before the fault is looked up, so a fault for
    // that file applies to whichever page is opened.
    const file = build?.pages.test(path) ? '/index.html' : path;
    const faultAnswer = await controls.applyFault(method, file, true);
    return faultAnswer ? faultAnswer.answer(response) : serveFile(build, file, response);
  }
  const contractFault = controls.receive(request);
  const faultAnswer = await controls.applyFault(method, path);
  // A fault that isn't accepted ends the call before the world changes, as if the request had
  // never arrived. With an accepted one the call below is carried out, and only its answer is
  // replaced, like a reply lost on the way.
  if (faultAnswer && !faultAnswer.isAccepted) return faultAnswer.answer(response);
  // Has to come before the call is answered, so that deadlines and states fit the current time of
  // the controls.
  advance(controls.world, controls.now());
  // A request that breaks the contract gets a 400 and never reaches a route.
  const answer = contractFault === undefined ? await answerCall(request, controls) : refuse(400, contractFault);
  if (faultAnswer) faultAnswer.answer(response);
  else send(response, answer);
}

async function answerCall(request: SandboxRequest, controls: SandboxControls): Promise<Answer> {
  const { method, path } = request;
  const match = matchBackEnd(method, path);
  const answer = await match?.answer({ ...request, params: match.params }, controls.world);
  // The check sees the answer without its malformed items, because those are put in on purpose and
  // would count as faults of the contract.
  const validAnswer = answer && { ...answer, body: withoutMalformedItems(answer.body) };
  // A missing route or answer counts as a fault too: the caller gets `notFound`, and the reported
  // fault is there for `stop` to throw.
  const contractFault = validAnswer
    ? replyFault(method, path, validAnswer.status ?? 200, validAnswer.body)
    : `${method} ${path}: the sandbox has no answer`;
  if (contractFault) controls.reportContractFault(contractFault);
  return (controls.hasMalformedItems ? answer : validAnswer) ?? notFound;
}

/**
 * An answer without a body is sent empty, as `JSON.stringify` returns undefined for it.
 */
function send(response: ServerResponse, { status = 200, body }: Answer) {
  response.writeHead(status, { 'content-type': 'application/json', 'x-api-version': '3.0.0' });
  response.end(JSON.stringify(body));
}

/** Sends a document uploaded to verify an account. Only its secret address protects it, so browsers may not cache it. */
async function serveDocument(file: File, response: ServerResponse) {
  response.writeHead(200, { 'content-type': file.type, 'cache-control': 'no-store' });
  response.end(Buffer.from(await file.arrayBuffer()));
}

interface Build {
  folder: string;
  /** These addresses get `index.html`. */
  pages: RegExp;
  /**
   * Added to each file that is found, but not to a 404.
   */
  headers: Record<string, string>;
}

/** Reads how to serve a build from its `hosting.json`. */
function openBuild(folder: string): Build {
  const file = join(folder, 'hosting.json');
  // Without a `hosting.json`, only the root address gets `index.html`. A file that isn't valid
  // JSON throws, which makes `startSandbox` fail at once.
  const { pages = '^/$', headers = {} } = existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : {};
  return { folder, pages: new RegExp(pages), headers };
}

function serveFile(build: Build | undefined, path: string, response: ServerResponse) {
  const file = build && join(build.folder, normalize(decodeURIComponent(path)));
  // Without a build `file` is undefined, which ends here as well. Existence is checked first
  // because `statSync` throws for a missing path, and folders get a 404 like missing files.
  if (!file?.startsWith(build?.folder ?? '') || !existsSync(file) || !statSync(file).isFile())
    return void response.writeHead(404, { 'content-type': 'text/plain' }).end('The sandbox has no such file.');
  // Files under `/assets/` may be cached for a year without asking again, so their names have to
  // change with their content. Browsers check anything else, such as `index.html`, before using it
  // again, and so find a new build.
  const isNamedByContent = path.startsWith('/assets/');
  // The build's own headers come first, so that they can't replace the content type and caching
  // set here.
  response.writeHead(200, {
    ...build?.headers,
    'content-type': contentTypes[extname(file)] ?? 'application/octet-stream',
    'cache-control': isNamedByContent ? 'max-age=31536000, immutable' : 'no-cache',
  });
  createReadStream(file).pipe(response);
}
