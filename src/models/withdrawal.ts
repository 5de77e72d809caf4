// Only older releases use this table. One may have the same cache open in another tab, or be deployed again, so remove the table with
// the next `SCHEMA_VERSION`.
import { integer, table, text } from '../database/table';

export const withdrawals = table('withdrawals', ['userId'], {
  userId: text(1, 255),
  amount: integer(0),
  state: text(),
  since: integer(0),
});
