// The ways to be paid. Some are shown, but can't be chosen yet.
import { operate } from '../../foundation/store/use-store';
import type { AccountTextKey } from '../../l10n';
import type { Form, FormValues } from '../form/form';
import { forms } from '../forms';

export interface PayoutMethod {
  id: string;
  label: AccountTextKey;
  caption?: AccountTextKey;
  /** Undefined while the method can't be chosen. */
  payout?: Payout;
}

interface RequestedWithdrawal {
  amount: number;
  password: string;
  /** As the account service has it, which compares every letter. Undefined until the account is loaded. */
  accountName?: string;
}

/** After the request, the service sends a code by mail. */
export interface Payout<F extends Form = Form> {
  form: F;
  request(details: FormValues<F>, withdrawal: RequestedWithdrawal): Promise<unknown>;
}

const declarePayout = <F extends Form>(declared: Payout<F>): Payout => declared;

export const payoutMethods: readonly PayoutMethod[] = [
  {
    id: 'bank-account',
    label: 'bankAccount',
    payout: declarePayout({
      form: forms.bankDetails,
      request: ({ account_name, iban, bic_swift: bicSwift }, { accountName = account_name, ...withdrawal }) =>
        operate('withdraw', { ...withdrawal, accountName, iban, bicSwift }),
    }),
  },
  { id: 'debit-card', label: 'debitCard', caption: 'debitCardsOnly' },
  { id: 'skrill', label: 'skrill' },
  { id: 'neteller', label: 'neteller' },
];
