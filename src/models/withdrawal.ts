// The withdrawal that waits for the code from its mail. The account service tells nobody of it, so this device remembers.
import { integer, type Row, table, text } from '../database/table';

type WithdrawalState =
  /** The code is in the mail. */
  | 'requested'
  /** Nobody knows whether the request has arrived. */
  | 'unanswered'
  /** The same, while there may be a code for another amount: nothing tells which one a mail is about. */
  | 'changed'
  /** Nobody knows whether the code was accepted. */
  | 'uncertain';

/** The newest one, whichever tab of the browser has asked for it. */
export const withdrawals = table('withdrawals', ['userId'], {
  userId: text(1, 255),
  /** In hundredths. */
  amount: integer(0),
  state: text().$type<WithdrawalState>(),
  /**
   * What has left the account since may be this withdrawal: the time of the last transaction before it, in milliseconds. Below zero it
   * is only what the phone's clock says, since the transactions couldn't be had.
   */
  since: integer(0),
});
export type WithdrawalRow = Row<typeof withdrawals>;
