// Where the picture of each country's flag lies. Loaded with the first flag: each picture then comes when it is shown.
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
const large = byCode(drawings);
const small = byCode(bitmaps);

/** In pixels of the page: the bitmaps have three of their own for each. */
const SMALL = 20;

/** Only a known code leads to a file, whatever a server calls a country. */
export const flagAddress = (code: string, width: number) => (width > SMALL ? large : small).get(code.toUpperCase());
