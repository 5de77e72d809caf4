/*
 * Checks that share links survive a name full of special characters, by parsing each link again
 * and comparing its parts.
 */
import { expect, test, vi } from 'vitest';
import { networkLink, type SharedGame, type ShareNetworkId, shareNetworks, shareText } from './share-links';

const NAME = '"A & B" #1?&cc=x@example.com 50% 🏁';
const game: SharedGame = {
  id: '7',
  slug: '',
  type: 'league',
  name: NAME,
  code: 'GRID7',
  isGlobal: false,
  teamId: null,
  countryId: null,
  competitionUuid: 'motorsport',
  seasonUuid: '2026',
};

/** A build without the address of a web site: links lead into the app. */
vi.hoisted(() => {
  // Hoisted code runs before the imports, so the stubs are in place when the modules load.
  for (const name of ['VITE_SHARE_URL', 'VITE_SITE_URL']) vi.stubEnv(name, '');
  vi.stubGlobal('location', { origin: 'https://example.com', href: 'https://example.com/#/motorsport/2026/lobby/all' });
});

test.each(Object.keys(shareNetworks) as ShareNetworkId[])(
  'a link for %s has the network, and the whole name if it has a text',
  (network) => {
    const link = networkLink('en', game, network);
    expect(link).not.toContain('+'); // mail programs show it
    const { searchParams } = new URL(link);
    // Unescaped, the `&cc=` in the name would become a parameter of its own and end up in
    // `others`.
    const { text, body, subject, u, ...others } = Object.fromEntries(searchParams);
    expect(others).toEqual({});
    const message = text ?? body;
    if (message) expect(message).toContain(` ${NAME} game with invite code GRID7 here:\n`);
    if (subject) expect(subject).toMatch(/ league$/);
    // A link without `u` has the game's address on a line of its message.
    const url = u ?? /^http.*$/m.exec(message ?? '')?.[0];
    expect(url).toMatch(new RegExp(`^https://example.com/#/league/motorsport/2026/7\\?utm_medium=${network}$`));
  },
);

test('the league of a country has no code to share', () => {
  // The slug replaces the id 7 in the address, and no gap remains where the code would be.
  expect(shareText('en', { ...game, countryId: 'GB', slug: 'gb' })).toMatch(/ game here:\n.*\/2026\/gb\n#ZQT$/);
});
