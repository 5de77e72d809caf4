// Fills and parses address templates such as "/:competition/:season/lobby/:lobbyType(all|leagues)".

export type Params = Readonly<Record<string, string>>;

const parameter = /:(\w+)(?:\(([^)]+)\))?/g;

export const patternOf = (template: string) =>
  new RegExp(`^${template.replace(parameter, (_, name, values) => `(?<${name}>${values ?? '[^/]+'})`)}/?$`);

export function fillTemplate(template: string, params: Params, query: Params = {}): string {
  const path = template.replace(parameter, (_, name) => {
    const value = params[name];
    if (!value) throw new Error(`The address ${template} needs ${name}`);
    return encodeURIComponent(value);
  });
  const search = new URLSearchParams(query).toString();
  return search ? `${path}?${search}` : path;
}

/** The path is "/" if the address has none. */
export function splitAddress(address: string): { path: string; query: Params } {
  const [path = '', search] = address.split('?');
  return { path: path || '/', query: Object.fromEntries(new URLSearchParams(search)) };
}

/** The decoded parameters of a path. Undefined if it doesn't match the pattern. */
export function matchPath(pattern: RegExp, path: string): Params | undefined {
  const found = pattern.exec(path);
  if (!found) return undefined;
  try {
    return Object.fromEntries(
      Object.entries(found.groups ?? {}).map(([name, value]) => [name, decodeURIComponent(value)]),
    );
  } catch {
    return undefined; // an invalid "%" code
  }
}
