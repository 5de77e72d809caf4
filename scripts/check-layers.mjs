// Checks which folders of `src` import which others, and which features do. `npm run lint` runs it.
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, normalize, relative, sep } from 'node:path';

/**
 * The order is a rule: a folder may import those after it, so `features` may use `ui/kit` but not
 * the reverse. `worker` is ordered in the same way.
 */
const page = ['app', 'features', 'tessary_engine', 'ui/shell', 'foundation', 'ui/kit', 'l10n'];
const worker = ['data', 'models', 'database'];
const both = ['platform', 'shared'];
const folders = [...page, ...worker, ...both];

/** Each feature imports only later ones, so that it can be understood without the earlier ones. */
const features = [
  'game_editor',
  'team_page',
  'lobby',
  'game_page',
  'leaderboards',
  'game_entry',
  'picker',
  'team_hub',
  'quick_swap',
  'schedule',
  'standings',
  'stats',
  'pitch',
  'players',
  'notifications',
  'tours',
];

/** The same for the folders of `src/foundation`. The files beside them may import all of it, and be imported by all. */
const foundation = ['navigation', 'season', 'store'];

const source = normalize(new URL('../src', import.meta.url).pathname);
/**
 * Tests and case files are left out, so they may import from anywhere. Paths get forward slashes
 * on every system, because the checks below compare them with `/`.
 */
const files = readdirSync(source, { recursive: true })
  .filter((file) => /\.tsx?$/.test(file) && !/\.(test|cases)\./.test(file))
  .map((file) => file.replaceAll(sep, '/'));
/**
 * The added slash keeps `database/x.ts` from being taken for `data`. Undefined for a file outside
 * the listed folders, which `fault` then lets pass.
 */
const folderOf = (file) => folders.find((folder) => file.startsWith(`${folder}/`));
const featureOf = (file) => /^features\/(\w+)/.exec(file)?.[1];
/**
 * True for equal positions too. A name that isn't in the list has position -1: as `from` it may
 * import anything listed, and as `to` it is below nothing that is listed.
 */
const isBelow = (list, from, to) => list.indexOf(to) >= list.indexOf(from);

/**
 * Compares the second part of each path: `season` for `foundation/season/x.ts`, but `x.ts` for a
 * file directly in `foundation`. The latter isn't in the list, which exempts it.
 */
function foundationFault(file, target) {
  const [from, to] = [file, target].map((path) => path.split('/')[1]);
  if (!foundation.includes(from) || !foundation.includes(to) || isBelow(foundation, from, to)) return;
  return `in src/foundation, imports go down the list (${foundation.join(' → ')})`;
}

/**
 * Also handles imports from `app`, where `from` is undefined: these must go through a feature's
 * index, but pass the check of the order, as position -1 is above every feature.
 */
function featureFault(file, target) {
  const [from, to] = [file, target].map(featureOf);
  if (from === to) return;
  if (!/^features\/\w+(\/index)?$/.test(target)) return 'import that feature through its index.ts';
  const advice = 'move what both need to the later of them, or to a folder below the features';
  return !isBelow(features, from, to) && `features import only later ones (${features.join(' → ')}): ${advice}`;
}

/**
 * Returns advice for a forbidden import, and something falsy for an allowed one. The order of the
 * checks matters: features and `foundation` have rules within the folder, so they come before the
 * line that accepts any import within one folder.
 */
function fault(file, target, typeOnly) {
  const from = folderOf(file);
  const to = folderOf(target);
  if (to === 'features' && (from === to || from === 'app')) return featureFault(file, target);
  if (from === 'foundation' && from === to) return foundationFault(file, target);
  if (!from || !to || from === to) return;
  if (both.includes(to))
    return from === 'shared' && to !== 'shared' && 'src/shared holds pure rules: pass the value in';
  if (both.includes(from)) return `src/${from} is for both sides and may import neither`;
  // A type import leaves no code behind, so it doesn't pull the worker's modules into the page.
  if (page.includes(from) && worker.includes(to)) {
    return !typeOnly && "the page imports only types from the worker's folders: use `useStore` or `operate`";
  }
  if (worker.includes(from) && page.includes(to))
    return 'the worker imports nothing from the page: move shared rules to src/shared';
  // Both folders are on the same side by now, since the cases above have returned for all others.
  const side = page.includes(from) ? page : worker;
  return !isBelow(side, from, to) && `imports go down the list (${side.join(' → ')})`;
}

/** Leaves out static imports with a "?", which give only a file's address or text. */
function importsOf(file) {
  const text = readFileSync(join(source, file), 'utf8');
  // Matches only paths that start with a dot, so packages are skipped. A static import must begin
  // its line but may span several; `import()` can be anywhere. Only `import type` or `export type`
  // counts as type-only, not a `type` inside the braces.
  const found = text.matchAll(
    /^(?:import|export)\s+(type\s)?(?:[^;'"]*?from\s+)?['"](\.[^'"?]*)['"]|\bimport\(\s*['"](\.[^'"]*)['"]\s*\)/gm,
  );
  // Targets become relative to `src` and keep the import's form, usually without an extension:
  // `../../data/store` in `features/picker/list.ts` gives `data/store`.
  return [...found].map(([, typeOnly, fixed, lazy]) => ({
    target: relative(source, join(source, dirname(file), fixed ?? lazy)).replaceAll(sep, '/'),
    typeOnly: Boolean(typeOnly),
  }));
}

const imports = new Map(files.map((file) => [file, importsOf(file)]));
/**
 * Finds the source file that a target stands for, or undefined if it isn't among the checked
 * files, such as a style sheet.
 */
const fileAt = (target) => ['.ts', '.tsx', '/index.ts'].map((end) => target + end).find((file) => imports.has(file));

/** The shortest import cycle through a file, within its feature. Undefined if there is none. */
function findCycle(start) {
  const ways = [[start]];
  const seen = new Set();
  // The loop also visits the ways that are pushed while it runs. This makes it a breadth-first
  // search, so the first way back to the start is a shortest one.
  for (const way of ways) {
    for (const { target } of imports.get(way.at(-1))) {
      const next = fileAt(target);
      if (next === start) return way;
      if (!next || seen.has(next) || featureOf(next) !== featureOf(start)) continue;
      seen.add(next);
      ways.push([...way, next]);
    }
  }
}

const wrongImports = [...imports].flatMap(([file, fileImports]) =>
  fileImports.flatMap(({ target, typeOnly }) => {
    const advice = fault(file, target, typeOnly);
    return advice ? [`src/${file} imports src/${target}: ${advice}.`] : [];
  }),
);
const cycles = files.filter(featureOf).flatMap((file) => {
  const way = findCycle(file);
  // A cycle between `a.ts` and `b.ts` is found from both, but `b.ts` drops it because `a.ts` sorts
  // before it.
  if (!way || way.some((other) => other < file)) return []; // reported for its first file
  const names = [...way, file].map((other) => `src/${other}`).join(' → ');
  return [`${names} is an import cycle: give what they need of each other a file of its own.`];
});
/**
 * Needed because the order check lets a feature that isn't listed import any listed one.
 */
const unlisted = readdirSync(join(source, 'features'))
  .filter((feature) => !features.includes(feature))
  .map((feature) => `src/features/${feature} is missing from the order of the features: add it to this script.`);

const faults = [...wrongImports, ...cycles, ...unlisted];
// All faults are printed together, and the exit code makes the calling command fail.
if (faults.length) {
  console.error(faults.join('\n'));
  process.exit(1);
}
