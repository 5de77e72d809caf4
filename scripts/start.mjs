// `npm start`: builds the app, starts the sandbox with it, and prints the address.
import { fileURLToPath } from 'node:url';
import { buildForSandbox, startSandbox } from './build-sandbox.mjs';

const app = fileURLToPath(new URL('../.cache/sandbox', import.meta.url)); // not `dist`, which `npm run build` would empty meanwhile
await buildForSandbox(app);
const { url } = await startSandbox({ app, port: Number(process.env.PORT ?? 4173), hasMalformedItems: false });
console.log(`Open ${url}`);
