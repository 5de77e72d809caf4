// Turns a condition or a query into the text and the arguments that the engine takes. Drizzle's own function takes several times
// as long, and a screen reads ten lists at once.
import { Column, getTableName, Param, SQL, StringChunk, Table } from 'drizzle-orm';

/** A query, or a part of one, that can be inserted into another query. */
export class Statement {
  readonly text: string;
  readonly params: readonly unknown[];
  /** The tables that it reads. */
  readonly tables: ReadonlySet<string>;
  constructor(text: string, params: readonly unknown[], tables: ReadonlySet<string>) {
    this.text = text;
    this.params = params;
    this.tables = tables;
  }
}

const storedOf = ({ value, encoder }: Param) => (value === null ? null : encoder.mapToDriverValue(value));

export function statementOf(query: SQL): Statement {
  const params: unknown[] = [];
  const tables = new Set<string>();
  const textOf = (chunk: unknown): string => {
    if (chunk === undefined) return ''; // a part that may be missing
    if (chunk instanceof StringChunk) return chunk.value.join('');
    if (chunk instanceof SQL) return chunk.queryChunks.map(textOf).join('');
    if (chunk instanceof Column) return `"${getTableName(chunk.table)}"."${chunk.name}"`;
    if (chunk instanceof Table) {
      tables.add(getTableName(chunk));
      return `"${getTableName(chunk)}"`;
    }
    if (Array.isArray(chunk)) return `(${chunk.map(textOf).join(', ')})`;
    if (chunk instanceof Statement) {
      params.push(...chunk.params);
      for (const name of chunk.tables) tables.add(name);
      return chunk.text;
    }
    params.push(chunk instanceof Param ? storedOf(chunk) : chunk);
    return '?';
  };
  return new Statement(textOf(query), params, tables);
}
