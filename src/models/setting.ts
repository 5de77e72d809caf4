import { and, eq } from 'drizzle-orm';
import { instantOfInsert, type Row, table, text } from '../database/table';
import { isObject, type JsonObject, jsonToDateTime, jsonToNonNullString, objectOf, requiredText } from './json';
import { cachedRows, type Reader, row } from './reader';

export const settings = table('settings', ['id', 'userId'], {
  id: text(1, 255),
  value: text(),
  userId: text(1, 255),
  createdAt: instantOfInsert(),
  updatedAt: instantOfInsert(),
});
export type Setting = Row<typeof settings>;

const UPDATED_AT = '__updated_at__';

/** The back end keeps all settings in one map, with the time of the last change beside them. */
export const settingsOf = (reply: unknown): JsonObject[] => {
  const { [UPDATED_AT]: updated_at, ...settings } = objectOf(reply);
  return Object.entries(settings).map(([id, setting]) =>
    isObject(setting) ? { ...setting, id } : { id, value: setting, updated_at },
  );
};

/** Reads an item of `settingsOf`. A stored change that is newer than the reply, since it still waits to be sent, is kept. */
export const readSetting: Reader = (item, context) => {
  const { userId } = context;
  if (userId === null) return [];
  const id = requiredText(item, 'id');
  const updatedAt = jsonToDateTime(item.updated_at) ?? context.now;
  const [cachedSetting] = cachedRows(context, settings, (setting) =>
    and(eq(setting.id, id), eq(setting.userId, userId)),
  );
  if (cachedSetting && cachedSetting.updatedAt > updatedAt) return [];
  const createdAt = jsonToDateTime(item.created_at) ?? undefined;
  return [row(settings, { id, value: jsonToNonNullString(item.value), userId, createdAt, updatedAt })];
};
