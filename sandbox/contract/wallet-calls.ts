// The wallet: what changed the balance, and how money is withdrawn.
import * as v from 'valibot';
import { type Contract, exactly, mayHold, nothing } from './call';
import { withdrawalCode } from './open-questions';
import { anyId, anyNumber, flag, instant, integerText, text } from './values';

/**
 * Amounts may be negative and may be texts: -12.5 and "-12.50" pass, "+12.50" and "1,200" don't.
 */
const balanceChange = mayHold({
  id: anyId,
  user_id: anyId,
  transaction_id: anyId,
  amount: anyNumber,
  old_balance: anyNumber,
  new_balance: anyNumber,
  currency_short_name: text,
  balance_type: text,
  status: text,
  description: text,
  new_system: flag,
  created_at: instant,
  updated_at: instant,
});

/**
 * Page numbers are texts of digits in the query but real numbers in `meta`: "2" is sent, 2 comes
 * back. The amount of a withdrawal has to be a number, so "25" is refused. The two refusals
 * differ: a request gets lists of messages by field, a verification one numeric code with a text.
 * `withdrawalCode` is spread first, so the `reply` and `refusal` below it take precedence.
 */
export const walletCalls: Contract = {
  'GET /balance_changes': {
    query: exactly({ page: integerText, per_page: integerText }),
    reply: mayHold({
      data: v.array(balanceChange),
      meta: mayHold({ page: v.number(), total_pages: v.number(), total_items: v.number() }),
    }),
  },
  'POST /manual_withdrawal_requests': {
    body: exactly({
      manual_withdrawal_request: exactly({
        amount: v.number(),
        password: text,
        account_name: text,
        iban: text,
        bic_swift: text,
      }),
    }),
    reply: nothing,
    refusal: mayHold({ errors: v.record(text, v.array(text)) }),
  },
  'PUT /manual_withdrawal_requests/verify': {
    ...withdrawalCode,
    reply: nothing,
    refusal: mayHold({ error_code: v.number(), error: text }),
  },
};
