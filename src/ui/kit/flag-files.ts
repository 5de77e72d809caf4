// The addresses of all flags. Loaded with the first flag; each picture is only fetched when it is shown.
const drawings = import.meta.glob<string>('/node_modules/country-flag-icons/3x2/??.svg', {
  eager: true,
  query: '?url&no-inline',
  import: 'default',
});
const bitmaps = import.meta.glob<string>('/node_modules/country-flag-icons/3x2/??.svg', {
  eager: true,
  query: '?bitmap=60',
  import: 'default',
});

const byCode = (files: Record<string, string>) =>
  new Map(Object.entries(files).map(([path, address]) => [path.slice(-6, -4), address]));
const largeFlags = byCode(drawings);
const smallFlags = byCode(bitmaps);

/** Undefined for an unknown code: a server may send anything. */
export const flagAddress = (code: string, isSmall: boolean) =>
  (isSmall ? smallFlags : largeFlags).get(code.toUpperCase());
