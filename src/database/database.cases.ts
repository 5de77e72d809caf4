// What the database does, whatever it is stored in: Node runs these cases in memory, Chromium in a worker on the shared file.
import { eq } from 'drizzle-orm';
import { accounts } from '../models/account';
import { competitions } from '../models/competition';
import { select, tables } from '../models/entities';
import { games } from '../models/game';
import { images } from '../models/image';
import { players } from '../models/player';
import { applyChange, type ListChange } from '../shared/rows';
import { byName, contains } from './conditions';
import type { Connection } from './connection';
import { Database, SCHEMA_VERSION, type Transaction } from './database';
import { setSortLanguage } from './names';
import { InvalidRowError } from './write';

const scope = { competitionUuid: 'zud', seasonUuid: '2026' };
const signedOut = { ...scope, userId: null };
/**
 * Has the name, type, format and status without which a new game is refused. It lacks isPublic and
 * rostersLimit, which therefore come back as true and null in the first case.
 */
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
const competition = {
  id: '1',
  uuid: 'zud',
  sportUuid: 'motorsport',
  name: 'Grand Prix',
  shortName: 'GP',
  slug: 'gp',
  fixtureType: 'race',
  primaryColor: '#e10600',
  seasons: [],
  features: ['circuit', 'fixtures'],
};
const player = {
  ...scope,
  gamePeriodId: 'overall',
  positionId: '1',
  abbreviation: 'ek',
  shortName: 'A. Ek',
  firstName: 'Ann',
  prices: [],
  streaks: [],
};
const account = { id: '1', email: 'nova@example.com', firstName: 'Nova', lastName: 'Racer', status: {} as never };

const missingValue = "This value was required, but isn't present";
const gameNames = select('games', signedOut, { fields: ['name'], orderBy: (game) => [game.name] });

/**
 * Turns the outcome into a value that can be compared: the faults by column for a refused row, the
 * message for another error, 'nothing' on success. It also absorbs the rejection, so a case can go
 * on after a write that is meant to fail.
 */
const errorOf = (work: Promise<unknown>) =>
  work.then(
    () => 'nothing',
    (error: Error) => (error instanceof InvalidRowError ? error.faults : error.message),
  );

/** The first column of each row, as the file holds it. */
const storedValues = (connection: Connection, query: string) =>
  connection.use((engine) =>
    engine
      .prepare(query)
      .texts([])
      .map((text) => JSON.parse(text)),
  );

/**
 * What `run` returns is compared with `gives` as a whole, so a case gathers all it has seen in one
 * value. The connection lets it read the stored form, or change the file behind the back of the
 * Database.
 */
interface Case {
  title: string;
  run: (database: Database, connection: Connection) => Promise<unknown>;
  gives: unknown;
}

export const cases: Case[] = [
  {
    title: 'a row comes back as it was written, with its related rows, and keeps what a later write leaves out',
    async run(database) {
      await database.transaction((write) => {
        write.put(games, { ...game, createdAt: new Date(1500) });
        write.put(images, { ...scope, id: '7', type: 'avatar', name: 'Helmet', url: '/a.png' });
        // The same image id in another season: if the join went by id alone, the avatar could be
        // /old.png.
        write.put(images, { ...scope, seasonUuid: '2025', id: '7', type: 'avatar', name: 'Helmet', url: '/old.png' });
      });
      // Leaves out type, format and status, which is allowed because game 1 is stored by now. The
      // columns that are not named here keep their first values.
      await database.transaction((write) =>
        write.put(games, { ...scope, id: '1', rostersCount: 0, name: 'Night "Ö" Riders' }),
      );
      const fields = [
        'name',
        'gamePeriodIds',
        'countries',
        'isFeatured',
        'isPublic',
        'createdAt',
        'rostersLimit',
      ] as const;
      return database.read(select('games', signedOut, { fields, with: { avatar: { fields: ['url'] }, cover: {} } }));
    },
    gives: [
      {
        name: 'Night "Ö" Riders',
        gamePeriodIds: ['3', '4'],
        countries: [],
        isFeatured: true,
        isPublic: true,
        createdAt: new Date(1000),
        rostersLimit: null,
        avatar: { url: '/a.png' },
        cover: null,
      },
    ],
  },
  {
    title: 'the values for new rows do not change a row that is stored',
    async run(database) {
      // The row itself must not have countries, so that only the third argument can supply them.
      // The first put inserts ['Apex']; the second finds the row, changes the name to Zeta and
      // ignores ['Zeta'].
      const { countries: _, ...withoutCountries } = game;
      const put = (name: string) =>
        database.transaction((write) =>
          write.put(games, { ...withoutCountries, name }, { countries: [name], rostersCount: -1 }),
        );
      await put('Apex');
      await put('Zeta');
      return database.read(select('games', signedOut, { fields: ['name', 'countries', 'rostersCount'] }));
    },
    gives: [{ name: 'Zeta', countries: ['Apex'], rostersCount: -1 }],
  },
  {
    title: 'names are found without their accents, and sorted by the rules of a language',
    async run(database) {
      const names = ['Zeta', 'Équipe Étoile', 'Nz', 'apex 10', 'Ñandú', 'Apex 2'];
      await database.transaction((write) => {
        for (const [index, name] of names.entries()) write.put(games, { ...game, id: String(index), name });
      });
      const foundNames = async (typed: string) => {
        // Case, accents and a space before the typed text make no difference. A % is an ordinary
        // character here, not a wildcard, so it finds none of these names.
        const where = (game: typeof games) => contains(game.name, typed);
        return (await database.read(select('games', signedOut, { fields: ['name'], where }))).map(({ name }) => name);
      };
      const sortedNames = async (language: string) => {
        // The select does not carry the language, so it must be set before the read. Spanish has Ñ
        // as a letter after N, which puts Nz before Ñandú; English takes it for an accented N, so
        // Ñandú comes first. Both put 2 before 10.
        setSortLanguage(language);
        const inOrder = select('games', signedOut, { fields: ['name'], orderBy: (game) => [byName(game.name)] });
        return (await database.read(inOrder)).map(({ name }) => name).join();
      };
      return [
        await foundNames('equipe'),
        await foundNames(' ÉQUIPE'),
        await foundNames('%'),
        await sortedNames('es'),
        await sortedNames('en'),
      ];
    },
    gives: [
      ['Équipe Étoile'],
      ['Équipe Étoile'],
      [],
      'Apex 2,apex 10,Équipe Étoile,Nz,Ñandú,Zeta',
      'Apex 2,apex 10,Équipe Étoile,Ñandú,Nz,Zeta',
    ],
  },
  {
    title: 'lists, colours and instants have their own forms in the file',
    async run(database, connection) {
      await database.transaction((write) => {
        write.put(competitions, competition);
        write.put(games, { ...game, createdAt: new Date(1500), syncedAt: new Date(-1500) });
      });
      // json_array packs several columns into one, since only the first column of a row is read.
      // Features are joined with |, the empty seasons become an empty text, and the colour gets
      // 0xFF in front of its digits. 1500 and -1500 ms give 1 and -1: the fraction is cut off, not
      // rounded down to -2.
      return [
        ...(await storedValues(connection, 'select json_array(features, seasons, primary_color) from competitions')),
        ...(await storedValues(connection, 'select json_array(created_at, synced_at) from games')),
      ];
    },
    gives: [
      ['circuit|fixtures', '', '0xFFE10600'],
      [1, -1],
    ],
  },
  {
    title: 'players are found by their team with the new price, whether or not the team has changed',
    async run(database) {
      const inTeam = async (teamId: string) =>
        database.read(
          select('players', signedOut, {
            fields: ['id', 'price'],
            where: (player) => eq(player.teamId, teamId),
            orderBy: (player) => [player.id],
          }),
        );
      const write = (id: string, teamId: string, price: number) =>
        database.transaction((transaction) => transaction.put(players, { ...player, id, teamId, price }));
      await write('1', 'a', 100);
      await write('2', 'a', 100);
      // Player 1 stays in team a with a new price, while player 2 then changes both. If anything
      // of the old team were left, the list of team a would still have player 2.
      await write('1', 'a', 110);
      await write('2', 'b', 120);
      return [await inTeam('a'), await inTeam('b')];
    },
    gives: [[{ id: '1', price: 110 }], [{ id: '2', price: 120 }]],
  },
  {
    title: 'a transaction with one invalid row stores nothing',
    run: async (database) => [
      await errorOf(
        database.transaction((write) => {
          // This game is valid and goes first, so the empty list read afterwards shows that it was
          // undone along with the refused one.
          write.put(games, game);
          write.put(games, { ...scope, id: '2', name: 'x'.repeat(256), type: '' });
        }),
      ),
      await database.read(gameNames),
    ],
    gives: [
      {
        type: 'Must at least be 1 characters long.',
        format: missingValue,
        status: missingValue,
        name: 'Must at most be 255 characters long.',
      },
      [],
    ],
  },
  {
    title: 'the error for an invalid row lists the columns that a new row lacks, but none that a stored row has',
    async run(database) {
      const refusalOf = (row: Parameters<typeof put>[1]) => errorOf(database.transaction((write) => put(write, row)));
      const put = (write: Transaction, row: Partial<typeof competition>) => write.put(competitions, row);
      const { features: _, ...withoutList } = competition;
      // The keys are compared as arrays, so their order counts. The missing features are not among
      // the faults of the empty row: they are reported only when the other required columns are
      // there.
      const faultsOfNewRows = [await refusalOf({}), await refusalOf(withoutList)].map((faults) => Object.keys(faults));
      await database.transaction((write) => put(write, competition));
      return [...faultsOfNewRows, await refusalOf({ id: '1', name: '' }), await refusalOf({ id: '1' })];
    },
    gives: [
      ['id', 'uuid', 'sportUuid', 'name', 'shortName', 'slug', 'fixtureType'],
      ['features'],
      { name: 'Must at least be 1 characters long.' },
      'nothing',
    ],
  },
  {
    title: 'an account replaces an older one with the same email address',
    async run(database, connection) {
      await database.transaction((write) => write.put(accounts, account));
      await database.transaction((write) => write.put(accounts, { ...account, id: '2' }));
      return storedValues(connection, 'select id from accounts');
    },
    gives: [2],
  },
  {
    title: 'the listener of a watched list gets each change once, and unchanged rows stay the same objects',
    async run(database) {
      const lists: { name: string }[][] = [];
      // A change has a number in place of a row that was in the previous list, so it must be
      // applied to exactly that list. Going from Apex, Night Riders to Night Riders, Zeta sends 1
      // and then the Zeta row itself.
      const stop = database.watch(gameNames, (change, shape) => {
        lists.push(applyChange(shape, lists.at(-1) ?? [], JSON.parse(change) as ListChange));
      });
      await database.transaction((write) => {
        write.put(games, game);
        write.put(games, { ...game, id: '2', name: 'Apex' });
      });
      await database.transaction((write) => write.put(games, { ...game, id: '2', name: 'Zeta' }));
      await database.transaction((write) => write.put(games, { ...game, id: '2', name: 'Zeta' }));
      await errorOf(
        database.transaction((write) => {
          // The error undoes this delete. The watched list is read again after the rollback and
          // equals the last one, so the listener is not called.
          write.delete(games, signedOut, eq(games.id, '1'));
          throw new Error('stop');
        }),
      );
      stop();
      await database.transaction((write) => write.clear(games));
      return [lists.map((list) => list.map((row) => row.name)), lists[2]?.[0] === lists[1]?.[1]];
    },
    gives: [[[], ['Apex', 'Night Riders'], ['Night Riders', 'Zeta']], true],
  },
  {
    title: 'a file of another version gets new tables, and keeps any that the app does not declare',
    async run(database, connection) {
      await connection.use((engine) => engine.exec('create table if not exists theirs as select 7 as id'));
      const results = [];
      // With 0 the version stays right, so the game is kept and the dropped users table stays
      // missing. With -1 or 1 the file counts as older or newer, and all declared tables are made
      // again without rows.
      for (const change of [0, -1, 1]) {
        await database.transaction((write) => write.put(games, game));
        await connection.use((engine) =>
          engine.exec(`drop table if exists users; pragma user_version = ${SCHEMA_VERSION + change}`),
        );
        // A new Database has not met the engine yet, so its first read checks the version. The one
        // above skips that check while the engine is the one it used last.
        const { length } = await new Database(connection, tables).read(gameNames);
        const countOfOurTables = "select count(*) from sqlite_master where type = 'table' and name <> 'theirs'";
        results.push([change, length, ...(await storedValues(connection, countOfOurTables))]);
      }
      const after = [
        await storedValues(connection, 'pragma user_version'),
        await storedValues(connection, 'select id from theirs'),
      ];
      return [...results, ...after.flat()];
    },
    gives: [[0, 1, tables.length - 1], [-1, 0, tables.length], [1, 0, tables.length], SCHEMA_VERSION, 7],
  },
  {
    title: 'after each write that fails on a full disk, the next one is stored',
    async run(database, connection) {
      // SQLite does not set this limit below the present size of the database, so 1 means that it
      // cannot grow any further.
      const limitSize = (pages: string) => connection.use((engine) => engine.exec(`pragma max_page_count = ${pages}`));
      // The tables must exist before the limit is set, or creating them would already fail.
      await database.open();
      for (const name of ['Apex', 'Zeta']) {
        await limitSize('1');
        await errorOf(
          database.transaction((write) => {
            for (let id = 2; id < 1000; id++) write.put(games, { ...game, id: name + id });
          }),
        );
        await limitSize('1000000');
        // Comes right after a failure, when SQLite may have ended the transaction by itself. The
        // second round renames game 1 from Apex to Zeta, so the final name shows that this write
        // was stored too.
        await database.transaction((write) => write.put(games, { ...game, name }));
      }
      return database.read(select('games', signedOut, { fields: ['name'], where: (game) => eq(game.id, '1') }));
    },
    gives: [{ name: 'Zeta' }],
  },
];
