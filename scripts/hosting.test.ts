/*
 * Checks what a web server is told about a build, by passing small environments to `hostingOf` and
 * reading the policy and the page pattern it returns. The policy is split into directives first,
 * so that each can be compared alone. The last test compares two environment files instead. File
 * names are relative, so the tests have to run in the project's root folder.
 */
import { readFileSync } from 'node:fs';
import { parseEnv } from 'node:util';
import { expect, test } from 'vitest';
import { hostingOf } from './hosting';

const policyOf = (env: Record<`VITE_${string}`, string>) => {
  const policy = hostingOf(env).headers['content-security-policy'] ?? '';
  return Object.fromEntries(policy.split('; ').map((row) => [row.split(' ')[0], row.split(' ').slice(1)]));
};

test('the content policy of a build allows the hosts of its services, and no others', () => {
  // Addresses that are only paths are on the app's own host, so they add nothing to `'self'`.
  const ownHostPolicy = policyOf({ VITE_API_HOST: '/game', VITE_ACCOUNT_API_HOST: '/account', VITE_SITE_URL: '/site' });
  expect([ownHostPolicy['connect-src'], ownHostPolicy['frame-src']]).toEqual([["'self'"], ["'self'"]]);

  const otherHostsPolicy = policyOf({
    VITE_API_HOST: 'https://game.example.com/api',
    VITE_ACCOUNT_API_HOST: 'https://account.example.com',
    VITE_SITE_URL: 'https://www.example.com',
    VITE_SENTRY_DSN: 'https://key@reports.example.com/1',
  });
  // Only origins are expected: the path `/api` and the key in the Sentry address are dropped. The
  // website is missing here because it is only framed, not requested.
  const hosts = ['https://game.example.com', 'https://account.example.com', 'https://reports.example.com'];
  expect(otherHostsPolicy['connect-src']).toEqual(["'self'", ...hosts]);
  expect(otherHostsPolicy['frame-src']).toEqual(["'self'", 'https://www.example.com']);
  expect(otherHostsPolicy['script-src']).toEqual(ownHostPolicy['script-src']);

  const firebasePolicy = policyOf({ VITE_FIREBASE: '{"apiKey":"key"}' });
  expect(firebasePolicy['script-src']).toContain('https://www.google.com/recaptcha/');
  expect(firebasePolicy['connect-src']).toContain('https://*.googleapis.com');
});

test('the addresses of pages get `index.html` if pages have paths, and other addresses never do', () => {
  const pagePaths = [
    '/motorsport/2026/lobby/all',
    '/motorsport/2026/teams',
    '/league/motorsport/2026/7',
    '/verify-email/a',
  ];
  // The last one differs from a page's address only in its extension, so a pattern that merely
  // compared beginnings would wrongly accept it.
  const otherPaths = ['/assets/app.js', '/site/picks', '/settings.json', '/motorsport/2026/lobby.js'];
  const getPage = (env: Record<`VITE_${string}`, string>) =>
    ['/', ...pagePaths, ...otherPaths].filter((path) => new RegExp(hostingOf(env).pages).test(path));
  const withPaths = { VITE_SETTINGS: '{"urlStrategy":"path"}' };
  // Without the setting, pages are addressed after a `#`, which never reaches the server, so the
  // root is enough.
  expect(getPage({})).toEqual(['/']);
  expect(getPage(withPaths)).toEqual(['/', ...pagePaths]);
  expect(hostingOf(withPaths).pages.length, 'nginx takes no longer rule').toBeLessThan(4096);
});

test('the settings in `.env.example` are those of the sandbox', () => {
  // Parsed before the comparison, so spacing and the order of keys may differ between the files.
  const settingsIn = (file: string) => JSON.parse(parseEnv(readFileSync(file, 'utf8')).VITE_SETTINGS ?? '');
  expect(settingsIn('.env.example')).toEqual(settingsIn('.env.sandbox'));
});
