/*
 * Turns the service's code for a document type into a name in the user's language.
 */
import type { AccountText, AccountTextKey } from '../../l10n';

/**
 * As a Map, it finds only its own entries, not inherited names such as "constructor".
 */
const documentTypes = new Map<string, AccountTextKey>([
  ['selfie', 'selfie'],
  ['passport', 'passport'],
  ['card_id', 'nationalIdentityCard'],
  ['driving_licence', 'drivingLicence'],
  ['residence_permit', 'residencePermit'],
  ['visa', 'visa'],
  ['voter_id', 'voterId'],
  ['tax_id', 'taxId'],
  ['utility_bill', 'utilityBill'],
  ['car_insurance', 'carInsurancePolicy'],
  ['home_insurance', 'homeInsurancePolicy'],
  ['other', 'otherAddressDocument'],
]);

/** An unknown type is shown as the service sends it. */
export function documentTypeDisplayName(t: AccountText, type: string): string {
  // So "card_id" gives the text of nationalIdentityCard, while "ration_card" stays "ration_card".
  const key = documentTypes.get(type);
  return key ? t(key) : type;
}
