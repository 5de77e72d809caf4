// A change of the account's balance. The cache has no table for these: a page of the list is fetched when it is shown.
import {
  isObject,
  type JsonObject,
  jsonToBoolean,
  jsonToDateTime,
  jsonToInt,
  jsonToScaledInt,
  jsonToString,
  objectOf,
  requiredText,
} from './json';
import { type OnMalformedItem, readEach } from './reader';

export interface Transaction {
  id: string;
  accountId: string;
  transactionId: string;
  /** Money is in hundredths. */
  balance: number | null;
  /**
   * Null if the amount was sent as null or not at all, so that an unknown balance differs from one
   * of 0.
   */
  previousBalance: number | null;
  /**
   * Unlike the balances, a missing amount becomes 0.
   */
  amount: number;
  currencyCode: string;
  /**
   * True just if `new_system` was sent as false: a transaction without that field doesn't count as
   * legacy.
   */
  isLegacy: boolean;
  balanceType: string;
  status: string;
  description: string;
  createdAt: Date | null;
  updatedAt: Date | null;
}

interface TransactionsPage {
  items: Transaction[];
  page: number;
  totalPages: number;
  totalItems: number;
}

function readTransaction(item: unknown): Transaction {
  if (!isObject(item)) throw new TypeError('Not a transaction');
  const text = (key: string) => jsonToString(item[key]) ?? '';
  // In hundredths, so 12.34 becomes 1234. A sent null skips the conversion, and a value that the
  // conversion leaves undefined ends as null too.
  const money = (key: string) => (item[key] === null ? null : (jsonToScaledInt(item[key]) ?? null));
  return {
    id: requiredText(item, 'id'),
    accountId: text('user_id'),
    transactionId: text('transaction_id'),
    balance: money('new_balance'),
    previousBalance: money('old_balance'),
    amount: money('amount') ?? 0,
    currencyCode: text('currency_short_name') || 'usd',
    isLegacy: jsonToBoolean(item.new_system) === false,
    balanceType: text('balance_type'),
    status: text('status'),
    description: text('description'),
    createdAt: jsonToDateTime(item.created_at) ?? null,
    updatedAt: jsonToDateTime(item.updated_at) ?? null,
  };
}

export function readTransactions({ data, meta }: JsonObject, onMalformedItem: OnMalformedItem): TransactionsPage {
  if (!Array.isArray(data)) throw new TypeError('The page comes without its transactions');
  const { page, total_pages, total_items } = objectOf(meta);
  // Both null and undefined from `jsonToInt` end in the error: without its number or the number of
  // pages, the whole page is refused, not just one item.
  const requiredInt = (value: unknown) => {
    const number = jsonToInt(value);
    if (typeof number !== 'number') throw new TypeError('The page comes without its number');
    return number;
  };
  // The total is less vital than the page numbers: if it's missing, the count of the sent items
  // stands in, malformed ones included. A page of 20 then has a total of 20.
  return {
    items: readEach(data, onMalformedItem, readTransaction),
    page: requiredInt(page),
    totalPages: requiredInt(total_pages),
    totalItems: jsonToInt(total_items) ?? data.length,
  };
}
