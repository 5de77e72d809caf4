// Each row here has a twin of another competition, season or user. No read may find the twins, and no write delete them, unless listed.
import { expect, test } from 'vitest';
import type { Transaction } from '../../database/database';
import { type AnyTable, type ColumnSchema, schemaOf } from '../../database/table';
import { entities, select } from '../../models/entities';
import { OVERALL } from '../../shared/rosters';
import { fetchLiveScores } from '../live-scores';
import { loadLaterOperations, operations } from '../operations';
import { signIn, testServices } from '../test-services';
import { type ReadName, reads } from '.';
import { rowsOf, type StoreRead } from './read';

type Entity = keyof typeof entities;

/** The value of all texts, so that every relation finds its row. */
const ID = OVERALL;
/**
 * The owner of the original rows. A twin differs from it in exactly one of these three fields,
 * where it has `other`.
 */
const context = { competitionUuid: 'own', seasonUuid: 'own', userId: 'ann' };
const game = { competitionUuid: 'own', seasonUuid: 'own', gameId: ID };
const entrant = { gameId: ID, userId: 'ann', userExternalId: ID, slot: 0 };
/**
 * One object with the arguments of many reads, so that each read can take what it needs.
 * `specificArgs` adds or overrides the rest: `type` is `team` for the reads of teams but a plain
 * text for `slotEvents`.
 */
const args = { ...game, ...entrant, entrant, gamePeriodId: ID, uid: ID, playerId: ID, playerIds: [ID], category: ID };
const specificArgs: { [Name in ReadName]?: object } = {
  entrantRoster: { type: 'team' },
  lobbySection: { section: 'mostPopular' },
  pickedPlayers: { type: 'team' },
  playersList: { sort: { field: 'price', direction: 'desc' } },
  roster: { type: 'team' },
  rosterEvents: { rosterId: ID, externalId: ID },
  rosters: { type: 'team' },
  slotEvents: { type: ID },
};

/** Special values, or additional rows, without which a read would find nothing. */
const specialRows: { [Name in Entity]?: object[] } = {
  boosters: [{ type: 'turbo' }],
  events: [{}, { id: 'of a day', gamePeriodId: 'week' }],
  gameEntries: [{ slot: 0, type: 'league' }],
  gamePeriods: [{ parentId: 'week', fixtureIds: [ID] }, { id: 'week' }],
  gamePeriodSummaries: [{ isOverall: true }],
  games: [{ teamId: null, countryId: null, status: 'upcoming', syncedAt: new Date() }, { id: 'of a team' }],
  leaderboards: [{ id: `${ID}:${ID}` }],
  leaderboardRankings: [{ leaderboardId: `${ID}:${ID}` }, { id: 'of a week', gamePeriodId: 'week' }],
  rosters: [{ type: 'team' }],
  rosterSlots: [{ type: 'team' }],
};

/**
 * The three ways in which a row can belong to somebody else. Each is tried on its own, since a
 * read might check the season but forget the user.
 */
const kinds = ['competitionUuid', 'seasonUuid', 'userId'] as const;
type Kind = (typeof kinds)[number];

/** The columns with the owner of a row, if they have another name than usual. */
const ownerFields: { [Name in Entity]?: { [Of in Kind]?: string } } = {
  accounts: { userId: 'id' },
  addresses: { userId: 'accountId' },
  documents: { userId: 'accountId' },
  seasons: { seasonUuid: 'uuid' },
  sessions: { userId: 'id' },
  users: { userId: 'id' },
};
/**
 * The column that holds an owner of this kind: the special name if there is one, else the column
 * named like the kind. Undefined if the table has neither, and then `twins` has no entry for the
 * pair. For `seasons`, `seasonUuid` gives `uuid`.
 */
const ownerFieldOf = (name: Entity, kind: Kind) =>
  ownerFields[name]?.[kind] ?? (kind in entities[name].table ? kind : undefined);

const names = Object.keys(entities) as Entity[];
/** Each table with each kind of owner that its rows have. */
const twins = names.flatMap((name) => kinds.flatMap((kind) => (ownerFieldOf(name, kind) ? { name, kind } : [])));

/**
 * Columns with a default are left out. Nullable ones are, too, except plain texts: these may refer
 * to other rows, and null would match none of them.
 */
const isNeeded = ({ type, kind, nullable, ...column }: ColumnSchema) =>
  column.default === undefined && (!nullable || (type === 'TEXT' && !kind));

/**
 * A value that fits the column's type. Plain texts all get the same `ID`, so a reference in one
 * table equals the id in another.
 */
const sampleOf = ({ type, kind }: ColumnSchema) => {
  if (type !== 'TEXT') return kind === 'instant' ? new Date(0) : 0;
  return kind === 'map' ? {} : kind ? [] : ID;
};

/** Writes the rows of a table, or their twins. With `keepsOriginals`, the rows themselves are there, too, so the twins get other ids. */
function put(write: Transaction, name: Entity, twin?: Kind, keepsOriginals = false) {
  const table: AnyTable = entities[name].table;
  const { columns, key } = schemaOf(table);
  // The twin's own kind gets `other`, and the remaining kinds keep the values of `context`.
  const owner = kinds.map((kind) => [ownerFieldOf(name, kind), kind === twin ? 'other' : context[kind]]);
  const samples = columns.filter(isNeeded).map((column) => [column.field, sampleOf(column)]);
  // A table without special rows gets a single row of samples.
  for (const special of specialRows[name] ?? [{}]) {
    // Later parts win. The owner must replace the samples, because owner columns are texts and
    // would otherwise hold `ID`, and special values come last.
    const row = { ...Object.fromEntries([...samples, ...owner]), ...special };
    // If the key lacks the owner's column, twin and original would share a key and one would
    // replace the other. If the key has it, `other` already sets them apart.
    if (keepsOriginals && twin && !key.includes(ownerFieldOf(name, twin) ?? ''))
      row.id = `${row.id} of another ${twin}`;
    write.put(table, row);
  }
}

/**
 * Reads take arguments of different types, so the cast lets one loop handle them all.
 */
const declared = Object.entries(reads).map(([name, read]) => ({
  name,
  read: read as unknown as StoreRead<unknown, unknown>,
  args: { ...args, ...specificArgs[name as ReadName] },
}));

test('no read finds what belongs to another competition, season or user', async () => {
  const { services } = await testServices();
  await signIn(services, context.userId);
  const selects = declared.map(({ name, read, args }) => ({ name, select: rowsOf(read, args, services) }));
  const leaks = new Set<string>();
  const findsRows = new Map<string, boolean>();
  // Tries one table with one kind of owner. It leaves its twins in the database, so the caller has
  // to write all tables anew before the next round.
  const compare = (write: Transaction, { name, kind }: (typeof twins)[number]) => {
    const { table } = entities[name];
    // Reads that don't touch this table can't be changed by its rows.
    const readsOfTable = selects.filter(({ select }) => select.tables.has(schemaOf(table).name));
    const answers = () => readsOfTable.map(({ select }) => JSON.stringify(write.rows(select)));
    const before = answers();
    // The original rows go away, so the answers that follow are the measure: whatever a read finds
    // beyond them comes from a twin.
    write.clear(table);
    const withoutRows = answers();
    put(write, name, kind);
    const withTwin = answers();
    // Related tables now get twins of the same kind beside their originals. This also catches a
    // read that meets the foreign row only by way of relations with the same foreign owner.
    for (const otherTwin of twins)
      if (otherTwin.kind === kind && otherTwin.name !== name) put(write, otherTwin.name, kind, true);
    const withAllTwins = answers();
    for (const [i, read] of readsOfTable.entries()) {
      // One round with a result is enough for a read, and an earlier success is kept. The answer
      // without this table counts as well, since a read may find rows that don't depend on it.
      findsRows.set(read.name, findsRows.get(read.name) || before[i] !== '[]' || withoutRows[i] !== '[]');
      if (withTwin[i] !== withoutRows[i] || withAllTwins[i] !== withoutRows[i])
        leaks.add(`${read.name}: ${name}, ${kind}`);
    }
  };
  for (const twin of twins) {
    await services.database.transaction((write) => {
      for (const name of names) write.clear(entities[name].table);
      for (const name of names) put(write, name);
      compare(write, twin);
    });
  }
  expect([...leaks]).toEqual(['leaderboardRankings: leaderboardRankings, userId']); // it lists all users
  expect([...findsRows].filter(([, found]) => !found)).toEqual([]); // a read that finds nothing proves nothing
});

test('no write removes what belongs to another competition, season or user', async () => {
  // The least that a live answer needs here: one event, in slot 0.
  const event = { player_id: ID, fixture_id: ID, event_name: ID, friendly_name: ID, game_period_id: ID };
  const live = { live_stat: { data: { team_data: { slot_0: { events: [event] } } } } };
  const { services } = await testServices(({ path }) => ({
    body: path.includes('/live') ? live : path.includes('devices') ? [] : {},
  }));
  await signIn(services, context.userId);
  // Own rows have no kind, twins have theirs. `before` and `after` follow this order, so the same
  // index means the same group in both.
  const rowGroups = [...names.map((name) => ({ name, kind: undefined })), ...twins];
  // Counts each group as its owner would see it: for a twin, the scope has `other` in place of
  // that one value.
  const count = () =>
    services.database.transaction((write) =>
      rowGroups.map(
        ({ name, kind }) => write.rows(select(name, kind ? { ...context, [kind]: 'other' } : context)).length,
      ),
    );
  await services.database.transaction((write) => {
    for (const { name, kind } of rowGroups) put(write, name, kind, true);
  });
  const before = await count();
  // Most answers are just `{}`, so a fetch may fail on them. That doesn't matter here, as only the
  // rows it removes count. Some reads have no fetch.
  for (const { read, args } of declared) await read.fetch?.(args, services).catch(() => undefined);
  // Called directly as well, because a failure inside the loop above would go unnoticed, while
  // here it fails the test.
  await fetchLiveScores({ ...game, gamePeriodId: ID, isOverall: false }, services);
  await loadLaterOperations();
  // Slot 0 is the slot of the entry in `specialRows`, so there is an entry to remove.
  await operations.saveGameEntries({ ...game, enter: [], leave: [0] }, services);
  await operations.deleteGame(game, services);
  await operations.unfollowPlayer({ ...game, id: ID }, services);
  const after = await count();
  const fewer = rowGroups.filter((_, i) => (after[i] ?? 0) < (before[i] ?? 0));
  // In the order of `rowGroups`, own rows first. Names without a kind are the user's own rows,
  // which a write may remove. A name with a kind is a twin that was lost, so a new one here means
  // that a write reaches too far.
  expect(fewer.map(({ name, kind }) => (kind ? `${name}, ${kind}` : name))).toEqual([
    'devices',
    'events',
    'favouritePlayers',
    'favouriteTeams',
    'gameEntries',
    'gamePeriodSummaries',
    'games',
    'leaderboards',
    'leaderboardRankings',
    'gameEntries, userId', // a deleted game loses all its entries
    'leaderboardRankings, userId',
  ]);
});
