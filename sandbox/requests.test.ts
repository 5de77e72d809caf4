import { expect, test } from 'vitest';
import { accountCalls } from '../src/data/calls/account-calls';
import { gameCalls } from '../src/data/calls/game-calls';
import { pathText, type RemoteRequest } from '../src/data/remote';
import { matchBackEnd } from './server';

/** Serves every request as what it wants to know: a text, or a map of whatever it names. */
const anything = (also: object) =>
  Object.assign(new String('1'), {
    competitionUuid: 'motorsport',
    seasonUuid: '2026',
    status: 'upcoming',
    entrant: { slot: 1 },
    email: 'driver@example.com',
    kind: 'selfie',
    file: new Blob(),
    toISOString: () => '',
    ...Object.fromEntries(['gamePeriodId', 'playerId', 'season'].map((name) => [name, '1'])),
    ...also,
  });

const backEnds = { '/game/': gameCalls, '/account/api/v1/': accountCalls };

test('the sandbox has an answer to every request of the app', () => {
  const unanswered = Object.entries(backEnds).flatMap(([root, calls]) =>
    Object.entries(calls as Record<string, (...values: unknown[]) => RemoteRequest>).flatMap(([name, call]) => {
      const requests = [{ isNew: true }, { id: '1' }].map((record) => call(anything(record), anything(record)));
      const routes = requests.map((one) => `${one.verb?.toUpperCase() ?? 'GET'} ${root}${pathText(one)}`);
      const isKnown = routes.some((route) => matchBackEnd(...(route.split(' ') as [string, string])));
      return isKnown ? [] : [[name, ...routes]];
    }),
  );
  expect(unanswered).toEqual([]);
});
