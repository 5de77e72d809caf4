import { flag, instantOrNull, integer, mapOf, type Row, table, text, textOrNull } from '../database/table';

/** How far the checks of an account are. */
export interface VerificationStatuses {
  current: string | null;
  personalDetails: string | null;
  addressDetails: string | null;
  selfieDocument: string | null;
  identityDocument: string | null;
  addressDocument: string | null;
}

/** One row per account of the account service, as read with its includes. */
export const accounts = table('accounts', ['id'], {
  id: text(1, 255),
  email: text(1, 255),
  addressId: textOrNull(0, 255),
  countryId: textOrNull(0, 8),
  avatar: textOrNull(),
  cover: textOrNull(),
  firstName: text(1, 255),
  lastName: text(1, 255),
  status: mapOf<VerificationStatuses>(),
  balance: integer(0),
  weeklyDepositLimit: integer(-1),
  isClosed: flag(),
  isExcluded: flag(),
  needsMandatoryVerification: flag(),
  bornAt: instantOrNull(),
  suspendedAt: instantOrNull(),
  suspendedUntil: instantOrNull(),
  lastVerificationCheckAt: instantOrNull(),
  statusChangedAt: instantOrNull(),
});
export type AccountRow = Row<typeof accounts>;
