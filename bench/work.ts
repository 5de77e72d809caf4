// What the bench adds to the data worker: work on 1,000 players, done by the app's code and again by plain SQL on the same file.
import { and, desc, eq } from 'drizzle-orm';
import { gameCalls } from '../src/data/calls/game-calls';
import { storeReply } from '../src/data/fetch-and-store';
import { operations } from '../src/data/operations';
import { operation } from '../src/data/operations/operation';
import { reads } from '../src/data/reads';
import { seasonRead } from '../src/data/reads/read';
import type { SeasonScope } from '../src/data/remote';
import type { Services } from '../src/data/services';
import type { Engine } from '../src/database/engine';
import { createStatement, schemaOf } from '../src/database/table';
import { players } from '../src/models/player';
import { teams } from '../src/models/team';
import type { StoredValue } from '../src/shared/values';
import { many, playersReply, scope, team } from './players';

/**
 * Used both to store the players and to read them. If the two differed, the app's list would be
 * empty.
 */
const gamePeriodId = '7';

/** The players of a team. All players without a `teamId`. */
export type BenchList = { teamId?: string };

const benchReads = {
  benchPlayers: seasonRead('players', {
    fields: ['id', 'shortName', 'seasonScore', 'price', 'pickedPercentage', 'listImageUrl'],
    with: { team: { fields: ['name', 'badgeImageUrl'] } },
    // `and` leaves out an undefined condition, so without a team the read returns all players of
    // the period.
    where: (player, { teamId }: SeasonScope & BenchList) =>
      and(eq(player.gamePeriodId, gamePeriodId), teamId ? eq(player.teamId, teamId) : undefined),
    orderBy: (player) => [desc(player.price), player.lastName],
  }),
};

/**
 * The select, the insert and its update all take the columns in this order, so a row read from
 * `players` fits the placeholders of `bare`.
 */
const columns = schemaOf(players).columns.map(({ name }) => `"${name}"`);
/**
 * Plain SQL for the same work as the app's. The `bare` table has the columns of `players`, and
 * storing a player again updates the row instead of failing.
 */
const bareSql = {
  create: createStatement(players).replace('"players"', '"bare"'),
  values: `select json_array(${columns}) from players`,
  store: `insert into bare values (${columns.map(() => '?')})
    on conflict do update set ${columns.map((name) => `${name} = excluded.${name}`)}`,
  score: 'update bare set season_score = ? where id = ?',
  // Has to keep the fields, the join and the order of `benchPlayers`, or the two lists would no
  // longer be comparable.
  list: (
    isOfTeam: boolean,
  ) => `select json_array(p.id, p.short_name, p.season_score, p.price, p.picked_percentage, p.list_image_url,
      json_array(t.name, t.badge_image_url))
    from bare p left join teams t
      on t.id = p.team_id and t.competition_uuid = p.competition_uuid and t.season_uuid = p.season_uuid
    ${isOfTeam ? 'where p.team_id = ?' : ''}
    order by p.price desc, p.last_name`,
};

/** Runs SQL on the file that the app has open, without the app's code. */
const onEngine = <Result>({ database }: Services, work: (engine: Engine) => Result): Promise<Result> =>
  // biome-ignore lint/complexity/useLiteralKeys: a private member can only be read so
  database['connection'].use(work);

/**
 * `immediate` takes the write lock at the start instead of at the first write. One transaction
 * around all rows saves a commit for each.
 */
const bareTransaction = (engine: Engine, work: () => void) => {
  engine.prepare('begin immediate').run([]);
  work();
  engine.prepare('commit').run([]);
};
/**
 * SQLite makes each row a JSON text, and the template joins them with commas: `["1"]` and `["2"]`
 * become `[["1"],["2"]]`. No rows give `[]`, which the page can parse as well.
 */
const bareList = (engine: Engine, { teamId }: BenchList) =>
  `[${engine.prepare(bareSql.list(teamId !== undefined)).texts(teamId === undefined ? [] : [teamId])}]`;

/** The players of the reply as values that can be stored as they are. */
let storedValues: StoredValue[][] = [];
/** The ids of the list's 20 most expensive players, who are at its top. */
const scoredIn = ({ teamId }: BenchList) =>
  many(20, (index) => String(teamId === undefined ? 999 - index : 980 - 20 * index + Number(teamId)));

/**
 * Parses the whole reply on each call, as the bare job does, and then stores it through the app's
 * own code.
 */
const store = operation((_: null, services: Services) =>
  storeReply(services, gameCalls.players({ ...scope, gamePeriodId }), JSON.parse(playersReply)),
);

type Score = BenchList & { seasonScore: number };

const benchOperations = {
  benchStart: operation(async (_: null, services) => {
    // The teams go in first, so that the lists can join their names and badges.
    await services.database.transaction((write) => many(20, team).forEach((row) => void write.put(teams, row)));
    // Must finish before the next step, which reads the values for plain SQL from the rows stored
    // here.
    await store(null, services);
    await onEngine(services, (engine) => {
      // The table starts empty. `bareStore` fills it, and has to run before the bare list or score
      // has any rows to work on.
      engine.exec(bareSql.create);
      storedValues = engine
        .prepare(bareSql.values)
        .texts([])
        .map((row) => JSON.parse(row));
    });
  }),
  benchStore: store,
  bareStore: operation((_: null, services) =>
    onEngine(services, (engine) =>
      bareTransaction(engine, () => {
        // Only the number of items is used, but parsing belongs to the measured work. Item and row
        // counts must agree, since `storedValues` is read by the same index.
        const { data: items } = JSON.parse(playersReply);
        const statement = engine.prepare(bareSql.store);
        for (let i = 0; i < items.length; i++) statement.run(storedValues[i] as StoredValue[]);
      }),
    ),
  ),
  bareList: operation((list: BenchList, services) => onEngine(services, (engine) => bareList(engine, list))),
  benchScore: operation(({ seasonScore, ...list }: Score, { database }) =>
    database.transaction((write) => {
      // Without a team, these are the players 999 down to 980. For team "3" they are 983, 963 and
      // so on down to 603, all of which leave 3 when divided by 20.
      for (const id of scoredIn(list)) write.put(players, { ...scope, id, gamePeriodId, seasonScore });
    }),
  ),
  bareScore: operation(({ seasonScore, ...list }: Score, services) =>
    onEngine(services, (engine) => {
      bareTransaction(engine, () => {
        for (const id of scoredIn(list)) engine.prepare(bareSql.score).run([seasonScore, id]);
      });
      // Plain SQL tells no list about its changes, so the new list is read and returned in the
      // same call, and the page renders it itself.
      return bareList(engine, list);
    }),
  ),
};

// Joins the bench's reads and operations to the app's, so that the page reaches them by name
// through the same worker calls.
Object.assign(reads, benchReads);
Object.assign(operations, benchOperations);

/**
 * Derived from the read, so a change to its fields shows up as a type error where the page uses
 * them.
 */
export type BenchPlayer = NonNullable<ReturnType<typeof benchReads.benchPlayers.rows>['row']>;
