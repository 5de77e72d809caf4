// All operations but those of the session.
import { accountOperations } from './account-operations';
import { deviceOperations } from './device-operations';
import { exclusionOperations } from './exclusion-operations';
import { gameOperations } from './game-operations';
import { gameSaveOperations } from './game-save-operations';
import { operation } from './operation';
import { playerOperations } from './player-operations';
import { rosterOperations } from './roster-operations';
import { userOperations } from './user-operations';
import { verificationOperations } from './verification-operations';
import { walletOperations } from './wallet-operations';

export const laterOperations = {
  ...accountOperations,
  ...deviceOperations,
  ...exclusionOperations,
  ...gameOperations,
  ...gameSaveOperations,
  ...playerOperations,
  ...rosterOperations,
  ...userOperations,
  ...verificationOperations,
  ...walletOperations,
  /** Does nothing. Calling it loads the others, before the user waits for one. */
  prepareOperations: operation(async (_: null) => undefined),
};
