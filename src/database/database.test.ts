import { eq } from 'drizzle-orm';
import { beforeEach, expect, test } from 'vitest';
import { addresses } from '../models/address';
import { entities, select, tables } from '../models/entities';
import { games } from '../models/game';
import { images } from '../models/image';
import { applyChange, type ListChange } from '../shared/rows';
import type { Database } from './database';
import { memoryDatabase } from './node';
import { createStatement } from './table';

const scope = { competitionUuid: 'zud', seasonUuid: '2026' };
const game = {
  ...scope,
  id: '1',
  name: 'Night Riders',
  type: 'league',
  format: 'fantasy',
  status: 'upcoming',
  gamePeriodIds: ['3', '4'],
  countries: [],
  isFeatured: true,
  avatarId: '7',
};
const nobody = { userId: null };
const all = () => select('games', nobody, {}, { orderBy: (own) => [own.name] });

let database: Database;
beforeEach(async () => {
  database = await memoryDatabase(tables);
});

test('a table is made by the statement that its declaration gives', () => {
  expect(createStatement(addresses)).toBe(
    'CREATE TABLE IF NOT EXISTS "addresses" ("id" TEXT NOT NULL, "account_id" TEXT NOT NULL, "country_id" TEXT NOT NULL, "line1" TEXT NOT NULL, "line2" TEXT NULL, "city" TEXT NOT NULL, "region" TEXT NOT NULL, "postcode" TEXT NOT NULL, PRIMARY KEY ("id"));',
  );
  expect(createStatement(entities.competitions.table)).toContain(
    '"is_hidden" INTEGER NOT NULL DEFAULT 0 CHECK ("is_hidden" IN (0, 1))',
  );
});

test('a row comes back as it was written, with its related rows, and keeps what a later write leaves out', async () => {
  await database.transaction((write) => {
    write.put(games, { ...game, createdAt: new Date(1500) });
    write.put(images, { ...scope, id: '7', type: 'avatar', name: 'Helmet', url: '/a.png' });
    write.put(images, { ...scope, seasonUuid: '2025', id: '7', type: 'avatar', name: 'Helmet', url: '/old.png' });
  });
  await database.transaction((write) =>
    write.put(games, { ...scope, id: '1', rostersCount: 0, name: 'Night "Ö" Riders' }),
  );

  const spec = { with: { avatar: { fields: ['url'] }, cover: {} } } as const;
  const [read] = await database.read(select('games', nobody, spec));
  expect(read).toMatchObject({
    name: 'Night "Ö" Riders',
    gamePeriodIds: ['3', '4'],
    countries: [],
    isFeatured: true,
    isPublic: true,
    createdAt: new Date(1000),
    rostersLimit: null,
    avatar: { url: '/a.png' },
    cover: null,
  });
});

test('a transaction that fails stores nothing, tells why for each field, and shows no value', async () => {
  const second = { ...scope, id: '2', name: 'x'.repeat(256), type: '' };
  const failing = database.transaction((write) => {
    write.put(games, game);
    write.put(games, second);
  });
  await expect(failing).rejects.toMatchObject({
    faults: {
      type: 'Must at least be 1 characters long.',
      name: 'Must at most be 255 characters long.',
      format: "This value was required, but isn't present",
      status: "This value was required, but isn't present",
    },
  });
  await expect(failing).rejects.not.toThrow('xxx');
  expect(await database.read(all())).toEqual([]);
});

test('a watched list hears of each change once, and keeps the rows that did not change', async () => {
  const lists: { id: string; name: string }[][] = [];
  const stop = database.watch(all(), (change, shape) => {
    lists.push(applyChange(shape, lists.at(-1) ?? [], JSON.parse(change) as ListChange));
  });
  await database.transaction((write) => {
    write.put(games, game);
    write.put(games, { ...game, id: '2', name: 'Apex' });
  });
  await database.transaction((write) => write.put(games, { ...game, id: '2', name: 'Zeta' }));
  await database.transaction((write) => write.put(games, { ...game, id: '2', name: 'Zeta' }));
  await database
    .transaction((write) => {
      write.delete(games, eq(games.id, '1'));
      throw new Error('stop');
    })
    .catch(() => undefined);
  stop();
  await database.transaction((write) => write.delete(games));

  expect(lists.map((list) => list.map((row) => row.name))).toEqual([
    [],
    ['Apex', 'Night Riders'],
    ['Night Riders', 'Zeta'],
  ]);
  expect(lists[2]?.[0]).toBe(lists[1]?.[1]);
});
