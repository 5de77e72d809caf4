// Holds the rule of the rooms: who may import whom. `npm run lint` runs it.
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, normalize, relative, sep } from 'node:path';

const page = ['app', 'features', 'tessary_engine', 'ui/shell', 'foundation', 'ui/kit', 'l10n'];
const worker = ['data', 'models', 'database'];
const both = ['platform', 'shared'];
const rooms = [...page, ...worker, ...both];

const source = normalize(new URL('../src', import.meta.url).pathname);
const files = readdirSync(source, { recursive: true }).filter((file) => /\.tsx?$/.test(file));
const roomOf = (file) => rooms.find((room) => file.startsWith(room + sep) || file.startsWith(`${room}/`));
const below = (list, from, to) => list.indexOf(to) >= list.indexOf(from);

function fault(file, target, typeOnly) {
  const from = roomOf(file);
  const to = roomOf(target);
  if (!from || !to || from === to) {
    const feature = (path) => /^features\/(\w+)/.exec(path)?.[1];
    const crosses = from === 'features' && to === 'features' && feature(file) !== feature(target);
    return crosses && !/^features\/\w+(\/index(\.ts)?)?$/.test(target) && 'use the other feature through its index.ts';
  }
  if (both.includes(to))
    return from === 'shared' && to !== 'shared' && 'src/shared holds pure rules: pass the value in';
  if (both.includes(from)) return `src/${from} serves both sides and may not know either`;
  if (page.includes(from) && worker.includes(to)) {
    return !typeOnly && "the page imports only types of the worker's rooms: ask by name, with useStore or operations";
  }
  if (worker.includes(from) && page.includes(to))
    return 'the worker knows nothing of the page: move shared rules to src/shared';
  const side = page.includes(from) ? page : worker;
  return !below(side, from, to) && `imports go down the list (${side.join(' → ')})`;
}

const faults = files.flatMap((file) => {
  if (/\.(test|cases)\.tsx?$/.test(file)) return [];
  const text = readFileSync(join(source, file), 'utf8');
  const imports = text.matchAll(
    /^(?:import|export)\s+(type\s)?[^;'"]*?from\s+['"](\.[^'"]+)['"]|\bimport\(\s*['"](\.[^'"]+)['"]\s*\)/gm,
  );
  return [...imports].flatMap(([, typeOnly, fixed, lazy]) => {
    const target = relative(source, join(source, dirname(file), fixed ?? lazy)).replaceAll(sep, '/');
    const why = fault(file.replaceAll(sep, '/'), target, Boolean(typeOnly));
    return why ? [`src/${file} imports src/${target}: ${why}.`] : [];
  });
});
if (faults.length) {
  console.error(faults.join('\n'));
  process.exit(1);
}
