// What the sandbox needs of an HTTP server: routes as rows, JSON in and out.
import type { IncomingMessage } from 'node:http';

export interface SandboxRequest {
  method: string;
  path: string;
  query: URLSearchParams;
  headers: IncomingMessage['headers'];
  /** The parsed JSON, a form, or another text. Undefined without a body. */
  body: unknown;
  /** The values of the path's ":name" parts. */
  params: Record<string, string>;
}

export interface Answer {
  status?: number;
  /** Sent as JSON. */
  body?: unknown;
}

/** By method and path, like 'GET /game/:competition/:season/games'. */
export type Routes<World> = Record<string, (request: SandboxRequest, world: World) => Answer | Promise<Answer>>;

interface Match<World> {
  params: Record<string, string>;
  answer: Routes<World>[string];
}

export function compileRoutes<World>(routes: Routes<World>) {
  const rows = Object.entries(routes).map(([route, answer]) => {
    const [method, path = ''] = route.split(' ');
    return { method, parts: path.split('/'), answer };
  });
  return (method: string, path: string): Match<World> | undefined => {
    const parts = path.split('/').map(decodeURIComponent);
    for (const row of rows) {
      if (row.method !== method || row.parts.length !== parts.length) continue;
      const params: Record<string, string> = {};
      const fits = row.parts.every((part, i) => {
        if (!part.startsWith(':')) return part === parts[i];
        params[part.slice(1)] = parts[i] as string;
        return parts[i] !== '';
      });
      if (fits) return { params, answer: row.answer };
    }
    return undefined;
  };
}

export const dataUrlOf = async (file: File) =>
  `data:${file.type};base64,${Buffer.from(await file.arrayBuffer()).toString('base64')}`;

export async function readBody(request: IncomingMessage): Promise<unknown> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  const bytes = Buffer.concat(chunks);
  const type = request.headers['content-type'] ?? '';
  if (type.startsWith('multipart/form-data'))
    return new Response(bytes, { headers: { 'content-type': type } }).formData();
  if (!bytes.length) return undefined;
  try {
    return JSON.parse(bytes.toString());
  } catch {
    return bytes.toString();
  }
}
