import { seasonScopeOf } from '../database/scope';
import { type BoosterKind, boosterKinds } from '../shared/boosters';
import { boosters } from './booster';
import { cachedSeasonOf } from './cached-season';
import { ifSent, jsonToBoolean, jsonToDateTime, jsonToInt, jsonToScaledInt, objectOf, requiredText } from './json';
import { type Reader, readTexts, row } from './reader';

interface KindFacts {
  /** The back end's name for this kind. */
  name: string;
  /** The types of rosters that can play it, unless the back end sends them. */
  rosterTypes: readonly string[];
  /** Undefined if the back end sends it. */
  required?: boolean;
}

const kinds: Record<BoosterKind, KindFacts> = {
  turbo: { name: 'PlayerBooster', rosterTypes: ['team', 'lineup'], required: true },
  mega: { name: 'MegaPlayerBooster', rosterTypes: ['team'] },
  wildcard: { name: 'WildcardBooster', rosterTypes: ['team'], required: false },
};

function boosterKind(name: string): BoosterKind {
  const kind = boosterKinds.find((one) => kinds[one].name === name || one === name);
  if (!kind) throw new TypeError(`Booster type ${name} not supported`);
  return kind;
}

/** The kind of booster in the type of an activity: "turbo_driver" gives "turbo", "mega_player_booster" gives "mega". */
export const playedKind = (type: string) => type.replace(/_driver|_player_booster/, '');

/** The values that follow from the kind of a booster, and those that only a new row begins with. */
function byKind(name: unknown, isRequired: unknown) {
  const type = boosterKind(requiredText({ name }, 'name'));
  const { rosterTypes, required = jsonToBoolean(isRequired) } = kinds[type];
  const forNew = { disallowedPitchPositions: [], allowedRosterTypes: rosterTypes };
  return { forNew, values: { type, required, order: boosterKinds.indexOf(type) + 1 } };
}

/** The back end sends a booster once for all of the user's slots; the cache has a row for each slot. */
export const readBooster: Reader = (item, context) => {
  const { userId } = context;
  if (userId === null) return [];
  const uid = requiredText(item, 'id');
  const { values, forNew } = item.name === undefined ? {} : byKind(item.name, item.is_required);
  const data = objectOf(item.booster_data);
  const usedBySlot = item.already_used;
  const common = {
    ...seasonScopeOf(context),
    ...values,
    uid,
    userId,
    value: jsonToInt(data.multiplier ?? data.substitutions_cap, 0),
    threshold: jsonToScaledInt(data.threshold),
    from: jsonToDateTime(data.date_from),
    to: jsonToDateTime(data.date_to),
    disallowedPitchPositions: ifSent(item.disallowed_position_ids, (ids) => readTexts(ids, context)),
    allowedRosterTypes: ifSent(item.allowed_roster_types, (types) => readTexts(types, context)),
  };
  return Array.from({ length: cachedSeasonOf(context)?.maxSlots ?? 0 }, (_, index) => {
    const slot = index + 1;
    const id = [context.competitionUuid, context.seasonUuid, uid, userId, slot].join(':');
    const isUsed = ifSent(usedBySlot, () => jsonToBoolean(objectOf(usedBySlot)[`slot_${slot}`]) ?? false);
    return row(boosters, { ...common, id, slot, used: isUsed }, forNew);
  });
};
