// How a web server has to serve a build. Each build contains this as `hosting.json`, which the sandbox follows.
import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import type { Plugin } from 'vite';
import { patternOf } from '../src/foundation/navigation/address';
import { type Route, routes } from '../src/foundation/navigation/routes';
import { type Environment, loadSettings } from '../src/shared/environment';
import type { AppSettings } from '../src/shared/settings';

interface Hosting {
  /** The path to the build's files. */
  base: string;
  /** A regular expression: these addresses get `index.html`. */
  pages: string;
  /** To be sent with every file. */
  headers: Record<string, string>;
}

const hasPaths = (settings: AppSettings) => settings.get('urlStrategy', 'text', 'hash') === 'path';

/** A page's path up to its first fixed part, which is enough to recognise it. All full paths would be too long for a web server. */
const beginningOf = ({ path }: Route) => /^(\/:\w+(?=\/))*\/[^/]+/.exec(path)?.[0] ?? [];

/** Without the setting for paths, pages are addressed after a "#", and only the root gets `index.html`. */
function pagesOf(settings: AppSettings): string {
  const beginnings = new Set(hasPaths(settings) ? Object.values<Route>(routes).flatMap(beginningOf) : []);
  const patterns = [...beginnings].map((path) => patternOf(path).source.replace(/\\\/\?\$$/, '(/|$)'));
  return ['^/(index\\.html)?$', ...patterns].join('|').replace(/\?<\w+>/g, '');
}

/** The source that allows the script inside `index.html`. */
const ownScript = () => {
  const [, text = ''] = /<script>(.*?)<\/script>/s.exec(readFileSync('index.html', 'utf8')) ?? [];
  return `'sha256-${createHash('sha256').update(text).digest('base64')}'`;
};

type Sources = Record<string, readonly (string | undefined)[]>;

/** Firebase's client libraries load further scripts, and send requests to many hosts. */
const firebaseSources: Sources = {
  'script-src': [
    'https://www.googletagmanager.com',
    'https://www.google.com/recaptcha/',
    'https://www.gstatic.com/recaptcha/',
  ],
  'connect-src': [
    'https://*.googleapis.com',
    'https://*.google-analytics.com',
    'https://*.analytics.google.com',
    'https://*.googletagmanager.com',
    'https://www.google.com/recaptcha/',
  ],
  'frame-src': ['https://www.google.com/recaptcha/', 'https://recaptcha.google.com/recaptcha/'],
};

function sourcesOf(settings: AppSettings): Sources {
  /** Undefined for an address without a host: it is on the app's own host, which 'self' allows. */
  const hostOf = (key: string) => {
    const address = settings.find(key, 'text') ?? '';
    return URL.canParse(address) ? new URL(address).origin : undefined;
  };
  /** Only the sandbox sets these. */
  const standIns = ['firebase.remoteConfig.url', 'firebase.cloudMessaging.url', 'clock.url'];
  const hosts = ['api.host', 'tessary.api.host', ...standIns, 'sentry.dsn'].map(hostOf);
  return {
    'default-src': ["'none'"],
    'script-src': ["'self'", ownScript(), "'wasm-unsafe-eval'"], // the last for SQLite
    'style-src': ["'self'", "'unsafe-inline'"], // for `index.html`, and for what React Aria adds
    'font-src': ["'self'"],
    'img-src': ["'self'", 'data:', 'blob:', 'https:'], // the back ends choose the hosts of pictures
    'connect-src': ["'self'", ...hosts],
    'worker-src': ["'self'"],
    'manifest-src': ["'self'"],
    'frame-src': ["'self'", hostOf('website')],
    'frame-ancestors': ["'self'"],
    'form-action': ["'self'"],
    'base-uri': ["'none'"],
  };
}

function contentPolicy(settings: AppSettings): string {
  const extraSources = settings.find('firebase.project', 'map')?.apiKey ? firebaseSources : {};
  return Object.entries(sourcesOf(settings))
    .map(([directive, sources]) => {
      const all = [...sources, ...(extraSources[directive] ?? [])].filter((source) => source !== undefined);
      return [directive, ...new Set(all)].join(' ');
    })
    .join('; ');
}

export function hostingOf(env: Environment): Hosting {
  const settings = loadSettings(env);
  return {
    base: hasPaths(settings) ? '/' : './', // with paths, a page can be at any depth, and finds its files from the root
    pages: pagesOf(settings),
    headers: { 'content-security-policy': contentPolicy(settings) },
  };
}

export const hostingFile = ({ pages, headers }: Hosting): Plugin => ({
  name: 'hosting',
  apply: 'build',
  generateBundle() {
    this.emitFile({ type: 'asset', fileName: 'hosting.json', source: JSON.stringify({ pages, headers }, null, 2) });
  },
});
