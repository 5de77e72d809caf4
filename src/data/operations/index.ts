// Every operation by its name. The page takes its types from here.
import { accountOperations } from './account-operations';
import { deviceOperations } from './device-operations';
import { exclusionOperations } from './exclusion-operations';
import { gameOperations } from './game-operations';
import { gameSaveOperations } from './game-save-operations';
import { playerOperations } from './player-operations';
import { rosterOperations } from './roster-operations';
import { sessionOperations } from './session-operations';
import { verificationOperations } from './verification-operations';
import { walletOperations } from './wallet-operations';

export const operations = {
  ...accountOperations,
  ...deviceOperations,
  ...exclusionOperations,
  ...gameOperations,
  ...gameSaveOperations,
  ...playerOperations,
  ...rosterOperations,
  ...sessionOperations,
  ...verificationOperations,
  ...walletOperations,
};

export type Operations = typeof operations;
export type OperationName = keyof Operations;
export type OperationArgs<Name extends OperationName> = Parameters<Operations[Name]>[0];
export type OperationResult<Name extends OperationName> = Awaited<ReturnType<Operations[Name]>>;
