// The account service's accounts: three from the start, and those that sign up.
import { Random } from '../random';
import { DRIVER_USER, RIVAL_USER, ROOKIE_USER } from './users';

/**
 * Keeps the account service's state in memory: the accounts with all that belongs to them, and the
 * sessions, links, mails and files that refer to them. `newAccount` gives the blank state that the
 * seeded accounts start from and override in part. `moveMoney` changes a balance and records the
 * change in one step, so that the two agree. `seedAccounts` puts the world together for a given
 * time, from which the dates of the payments are counted back.
 */
interface Address {
  id: number;
  address_1: string;
  address_2: string | null;
  city: string | null;
  region: string | null;
  postcode: string | null;
  country: string | null;
}

export interface VerificationDocument {
  id: number;
  verification_document_url: string;
  kind: string;
  doc_type: string;
  side: string;
  country_iso: string;
  created_at: string;
  updated_at: string;
  expiry_date: string | null;
}

export interface Device {
  id: number;
  name: string;
  platform: string | null;
  fcm_token: string;
  apns_token: string | null;
  allow_notifications: boolean;
  created_at: string;
  updated_at: string;
}

/**
 * The seed gives both identifiers the same value.
 */
export interface Subscription {
  id: number;
  notification_type_identifier: string;
  notification_permission_identifier: string;
  active: boolean;
  limit_per_day: number | null;
  subscription_data: Record<string, unknown> | null;
  updated_at: string;
}

/** Amounts are in dollars, not in cents. */
interface BalanceChange {
  id: number;
  user_id: string;
  transaction_id: string;
  /**
   * `old_balance` plus `amount`, rounded to cents, is `new_balance`. `amount` is negative for
   * payments out of the account.
   */
  old_balance: number;
  new_balance: number;
  amount: number;
  currency_short_name: string;
  new_system: boolean;
  balance_type: string;
  status: string;
  description: string;
  created_at: string;
  updated_at: string;
}

export interface Account {
  id: string;
  email: string;
  password: string;
  first_name: string | null;
  last_name: string | null;
  date_of_birth: string;
  country_iso: string;
  isConfirmed: boolean;
  status: 'open' | 'closed';
  suspended_at: string | null;
  suspended_until: string | null;
  verification: 'unverified' | 'submitted' | 'rejected' | 'verified';
  /** The account can't play before it is verified. */
  needsVerification: boolean;
  /**
   * A number, unlike the dates above, which are text. It starts at 0, even for the seeded account
   * that is already verified.
   */
  submittedAt: number;
  /**
   * Equals `new_balance` of the first entry in `changes`, if there is one. Change it with
   * `moveMoney` to keep it so.
   */
  balance: number;
  address: Address | null;
  documents: VerificationDocument[];
  devices: Device[];
  permissions: string[];
  activations: { application_uid: string; application_name: string; application_slug: string; isActive: boolean }[];
  /** By competition. */
  subscriptions: Map<string, Subscription[]>;
  /**
   * Newest first.
   */
  changes: BalanceChange[];
  withdrawal: { amount: number; code: string } | null;
  /** As the app last sent them. */
  settings: object;
}

export interface Mail {
  to: string;
  subject: string;
  text: string;
  link?: string;
}

export interface AccountWorld {
  accounts: Account[];
  /** Sessions: account ids, by token. */
  tokens: Map<string, string>;
  /** The links of mails, by token. Used ones are kept, to tell them from invalid ones. */
  links: Map<string, { accountId: string; use: 'confirm' | 'reset'; isUsed: boolean }>;
  mails: Mail[];
  /** Uploaded documents, by their secret address. */
  documentFiles: Map<string, File>;
  /**
   * Starts at 1000, above the ids that the seeded addresses and balance changes use.
   */
  lastId: number;
}

/** Of all accounts that exist from the start. */
export const PASSWORD = 'pole-position';

/**
 * The order matters: every second type, beginning with `price_change`, is active at the start.
 */
const notificationTypes = [
  'sentiment',
  'price_change',
  'streaks_reminder',
  'player_booster_downgrade',
  'pick_team_reminder',
  'results',
];

/**
 * Takes six ids in a row: with 1001 as `firstId`, they are 1001 to 1006, so the next free one is
 * 1007. Only `sentiment` has data of its own, its three thresholds.
 */
export const seedSubscriptions = (now: number, firstId: number): Subscription[] =>
  notificationTypes.map((kind, index) => ({
    id: firstId + index,
    notification_type_identifier: kind,
    notification_permission_identifier: kind,
    active: index % 2 === 1,
    limit_per_day: null,
    subscription_data: kind === 'sentiment' ? { threshold_1: 70, threshold_2: 0, threshold_3: 0 } : null,
    updated_at: new Date(now).toISOString(),
  }));

/** This app's id, as in `.env.sandbox`. */
const APP_UID = 'c2FuZGJveC1hcHBsaWNhdGlvbi1pZGVudGlmaWVyLTA';

/**
 * Makes new lists and maps on each call. With a shared blank object, a device added to one account
 * would show up in all of them.
 */
export const newAccount = (
  details: Pick<Account, 'id' | 'email' | 'password' | 'first_name' | 'last_name' | 'date_of_birth' | 'country_iso'>,
): Account => ({
  ...details,
  isConfirmed: false,
  status: 'open',
  suspended_at: null,
  suspended_until: null,
  verification: 'unverified',
  needsVerification: false,
  submittedAt: 0,
  balance: 0,
  address: null,
  documents: [],
  devices: [],
  permissions: [],
  activations: [
    { application_uid: APP_UID, application_name: 'Motorsport', application_slug: 'motorsport', isActive: true },
    { application_uid: 'app-2', application_name: 'Cricket', application_slug: 'cricket', isActive: false },
  ],
  subscriptions: new Map(),
  changes: [],
  withdrawal: null,
  settings: {},
});

/**
 * `time` is in milliseconds and becomes the text of both dates.
 */
type Move = Pick<BalanceChange, 'id' | 'amount' | 'balance_type' | 'description'> & { status?: string; time: number };

/** Pays into an account, or out of it if `amount` is negative. */
export function moveMoney(account: Account, { time, status = 'completed', ...move }: Move) {
  // Read before the balance changes, as the record needs both values.
  const old_balance = account.balance;
  // Rounds to cents, since fractions add up inexactly: 0.1 + 0.2 would leave 0.30000000000000004
  // instead of 0.3.
  account.balance = Math.round((old_balance + move.amount) * 100) / 100;
  // Added at the front, so calls have to come in the order of their times to keep the list sorted.
  account.changes.unshift({
    ...move,
    user_id: account.id,
    transaction_id: `t${move.id}`,
    old_balance,
    new_balance: account.balance,
    currency_short_name: 'usd',
    new_system: true,
    status,
    created_at: new Date(time).toISOString(),
    updated_at: new Date(time).toISOString(),
  });
}

const DAY = 86_400_000;

/**
 * Goes from the oldest change to the newest, three days apart. With a count of 45, the first is
 * 135 days before `now` and the last 3 days before it.
 */
function seedChanges(account: Account, random: Random, now: number, count: number) {
  for (let id = 1; id <= count; id++) {
    // Below 40 it is a prize in any case, and an entry costs 20 at most, so the balance can't fall
    // below 20 after the first few prizes, nor ever below 0. The first change is thus a prize. No
    // random number is drawn when the balance decides, so a changed limit also changes all amounts
    // after it.
    const isPrize = account.balance < 40 || random.chance(0.5);
    moveMoney(account, {
      id,
      amount: isPrize ? random.between(5, 60) + 0.5 : -random.between(1, 20),
      balance_type: isPrize ? 'contest_prize' : 'contest_entry',
      description: isPrize ? 'Prize of a contest' : 'Entry to a contest',
      time: now - (count + 1 - id) * 3 * DAY,
    });
  }
}

export function seedAccounts(now: number): AccountWorld {
  // The account with everything: verified, with an address, permissions and a history of payments.
  const driver: Account = {
    ...newAccount({
      id: DRIVER_USER,
      email: 'driver@example.com',
      password: PASSWORD,
      first_name: 'Dana',
      last_name: 'Driver',
      date_of_birth: '1990-05-31',
      country_iso: 'GB',
    }),
    isConfirmed: true,
    verification: 'verified',
    address: {
      id: 1,
      address_1: '1 Paddock Lane',
      address_2: null,
      city: 'Hollow Oak',
      region: 'Midlands',
      postcode: 'HO1 2AK',
      country: 'GB',
    },
    permissions: ['sentiment_1', 'sentiment_2', 'sentiment_3'],
  };
  // The fixed seed gives the same amounts at each start; only their dates move with `now`. The
  // balance is the result of these changes and isn't set anywhere else.
  seedChanges(driver, new Random(7), now, 45);
  // Unverified, but free to play, since `needsVerification` stays false. It has no address and no
  // payments.
  const rival: Account = {
    ...newAccount({
      id: RIVAL_USER,
      email: 'rival@example.com',
      password: PASSWORD,
      first_name: 'Riva',
      last_name: 'Rival',
      date_of_birth: '1988-02-29T00:00:00', // as old accounts have it
      country_iso: 'ES',
    }),
    isConfirmed: true,
  };
  // The opposite case: it has to be verified first, and nothing has been submitted. Its missing
  // names and half-empty address show how the app copes with null.
  const rookie: Account = {
    ...newAccount({
      id: ROOKIE_USER,
      email: 'rookie@example.com',
      password: PASSWORD,
      first_name: null,
      last_name: null,
      date_of_birth: '1999-12-31',
      country_iso: 'GB',
    }),
    isConfirmed: true,
    needsVerification: true,
    address: {
      id: 2,
      address_1: '2 Pit Lane',
      address_2: null,
      city: null,
      region: null,
      postcode: null,
      country: null,
    },
  };
  return {
    accounts: [driver, rival, rookie],
    tokens: new Map(),
    links: new Map(),
    mails: [],
    documentFiles: new Map(),
    lastId: 1000,
  };
}
