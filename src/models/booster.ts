import { and, gt, isNull, lte, or } from 'drizzle-orm';
import { nowSeconds } from '../database/select';
import {
  type AnyTable,
  flag,
  instantOrNull,
  integer,
  type Row,
  table,
  text,
  textOrNull,
  texts,
} from '../database/table';
import { type BoosterKind, boosterKinds } from '../shared/boosters';
import { seasonOfReply } from './cached-season';
import {
  isObject,
  jsonToBoolean,
  jsonToDateTime,
  jsonToInt,
  jsonToScaledInt,
  jsonToString,
  jsonToTexts,
  objectOf,
} from './json';
import { type Reader, row, seasonOf } from './reader';

/** One row per booster of a user per roster slot. */
export const boosters = table('boosters', ['id'], {
  id: text(1, 255),
  uid: text(1, 255),
  competitionUuid: text(1, 255),
  seasonUuid: text(1, 255),
  userId: text(1, 255),
  rosterId: textOrNull(undefined, 255),
  type: text(1, 32),
  disallowedPitchPositions: texts(),
  allowedRosterTypes: texts(),
  slot: integer(0),
  index: integer(0),
  order: integer(0),
  value: integer(0),
  threshold: integer(0),
  used: flag(),
  required: flag(),
  from: instantOrNull(),
  to: instantOrNull(),
});
export type Booster = Row<typeof boosters>;

/** In force at the time of the read. One with a start needs an end too. */
export const inForce = ({ from, to }: AnyTable) => or(isNull(from), and(lte(from, nowSeconds), gt(to, nowSeconds)));

const kindsByName: Record<string, BoosterKind> = {
  PlayerBooster: 'turbo',
  MegaPlayerBooster: 'mega',
  WildcardBooster: 'wildcard',
};

export function boosterKind(name: string): BoosterKind {
  const kind = kindsByName[name] ?? boosterKinds.find((one) => one === name);
  if (!kind) throw new TypeError(`Booster type ${name} not supported`);
  return kind;
}

/** What was played, from the type of an activity: "turbo_driver" and "mega_player_booster" give "turbo" and "mega". */
export const playedKind = (type: string) => type.replace(/_driver|_player_booster/, '');

/** The back end sends a booster once; each of the user's slots has its own. */
export const readBooster: Reader = (item, context) => {
  const { userId } = context;
  if (userId === null) return [];
  const type = boosterKind(String(item.name));
  const data = item.booster_data;
  if (!isObject(data)) throw new TypeError('A booster has no "booster_data"');
  const common = {
    ...seasonOf(context),
    uid: String(item.id),
    userId,
    type,
    order: boosterKinds.indexOf(type) + 1,
    value: jsonToInt(data.multiplier ?? data.substitutions_cap ?? 0, 0),
    threshold: jsonToScaledInt(data.threshold ?? 0),
    required: type === 'turbo' || (type === 'mega' && jsonToBoolean(item.is_required)),
    from: jsonToDateTime(data.date_from) ?? null,
    to: jsonToDateTime(data.date_to) ?? null,
    disallowedPitchPositions: jsonToTexts(item.disallowed_position_ids ?? []),
    allowedRosterTypes: jsonToTexts(item.allowed_roster_types ?? (type === 'turbo' ? ['team', 'lineup'] : ['team'])),
  };
  return Array.from({ length: seasonOfReply(context)?.maxSlots ?? 0 }, (_, index) => {
    const slot = index + 1;
    return row(boosters, {
      ...common,
      id: [context.competitionUuid, context.seasonUuid, jsonToString(item.id), userId, slot].join(':'),
      slot,
      used: jsonToBoolean(objectOf(item.already_used)[`slot_${slot}`]) ?? false,
    });
  });
};
