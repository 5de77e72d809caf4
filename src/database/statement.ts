// Makes a condition or a query into the text and the arguments that the engine takes.
import type { Column, SQL } from 'drizzle-orm';

type Form = Parameters<SQL['toQuery']>[0];

const form = {
  escapeName: (name: string) => `"${name}"`,
  escapeParam: () => '?',
  casing: { getColumnCasing: ({ name }: Column) => name },
} as unknown as Form; // what else it may hold is for statements without arguments

export const statementOf = (query: SQL) => query.toQuery(form);
