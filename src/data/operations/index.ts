// Every operation by its name. The page takes its types from here.
import { AdapterError, failureCodes } from '../../shared/errors';
import { deviceOperations } from './device-operations';
import type * as Later from './later-operations';
import { sessionOperations } from './session-operations';

const firstOperations = { ...deviceOperations, ...sessionOperations };

type Operations = typeof firstOperations & typeof Later.laterOperations;
export type OperationName = keyof Operations;
export type OperationArgs<Name extends OperationName> = Parameters<Operations[Name]>[0];
export type OperationResult<Name extends OperationName> = Awaited<ReturnType<Operations[Name]>>;

/** At first, those that a visit begins with. */
export const operations = firstOperations as Operations;

export async function loadLaterOperations(): Promise<void> {
  const { laterOperations } = await import('./later-operations').catch((error) => {
    throw new AdapterError(failureCodes.noAnswer, String(error)); // it is a request like any other
  });
  Object.assign(operations, laterOperations);
}

export async function operationNamed<Name extends OperationName>(name: Name): Promise<Operations[Name]> {
  if (!Object.hasOwn(operations, name)) await loadLaterOperations();
  return operations[name];
}
