// Builds the app, starts the sandbox with it, and says where to open it.
import { fileURLToPath } from 'node:url';
import { buildForSandbox, startSandbox } from './build-sandbox.mjs';

const app = fileURLToPath(new URL('../.cache/sandbox', import.meta.url)); // a build for hosting would empty `dist` under it
await buildForSandbox(app);
const { url } = await startSandbox({ app, port: Number(process.env.PORT ?? 4173) });
console.log(`Open ${url}`);
