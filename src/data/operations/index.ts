// Every operation by its name. The page takes its types from here.
import { loadLaterData } from '../load-later-data';
import type * as Later from './later-operations';
import { sessionOperations } from './session-operations';

type Operations = typeof sessionOperations & typeof Later.laterOperations;
export type OperationName = keyof Operations;
export type OperationArgs<Name extends OperationName> = Parameters<Operations[Name]>[0];
export type OperationResult<Name extends OperationName> = Awaited<ReturnType<Operations[Name]>>;

/** Only has the session's operations before `loadLaterOperations`. */
export const operations = { ...sessionOperations } as Operations;

export async function loadLaterOperations(): Promise<void> {
  const { laterOperations } = await loadLaterData();
  Object.assign(operations, laterOperations);
}

export async function operationNamed<Name extends OperationName>(name: Name): Promise<Operations[Name]> {
  if (!Object.hasOwn(operations, name)) await loadLaterOperations();
  return operations[name];
}
