// `npm run dev`: serves the app with a sandbox of its own. The page follows each change of the code.
import { createServer } from 'vite';
import { startSandbox } from './build-sandbox.mjs';

const { url } = await startSandbox({});
const proxy = Object.fromEntries(['/game', '/account', '/sandbox', '/site'].map((path) => [path, url]));
const server = await createServer({ mode: 'sandbox', server: { port: Number(process.env.PORT ?? 5173), proxy } });
await server.listen();
server.printUrls();
