// The texts of the account and wallet module in English, but for those of signing in: the template of the Spanish ones.
import { verificationTexts } from './verification-texts';

export const accountTexts = {
  ...verificationTexts,
  nationality: 'Nationality',

  // Documents that prove who someone is or where they live
  selfie: 'Selfie',
  passport: 'Passport',
  nationalIdentityCard: 'National Identity Card',
  drivingLicence: 'Driving Licence',
  residencePermit: 'Residence Permit',
  visa: 'Visa',
  voterId: 'Voter ID',
  taxId: 'Tax ID',
  utilityBill: 'Utility Bill',
  carInsurancePolicy: 'Current Car Insurance Policy',
  homeInsurancePolicy: 'Current Home Insurance Policy',
  otherAddressDocument: 'Document issued by a government with your address',

  // Fields of forms
  oldPassword: 'Old Password',
  homeCountry: 'Select your home country',
  addressLine1: 'Address (Line 1)',
  addressLine2: 'Address (Line 2)',
  city: 'City',
  region: 'Region',
  postcode: 'Post Code',
  withdrawalAmount: 'Enter Amount to Withdraw (min. $10)',
  tessaryPassword: 'Your Tessary Password',
  bankAccountName: 'Account Name (must match Tessary name)',
  iban: 'IBAN',
  bicSwift: 'BIC / SWIFT',
  verificationCode: 'Enter your verification code',

  // Another password
  saveChanges: 'Save Changes',
  passwordChanged: 'Your password has been changed.',

  // Confirming an e-mail address
  verifyingYourEmail: 'Verifying your email...',
  emailVerified: 'Thank you for verifying your email address.',
  verificationLinkUsed: 'Verification token already used.',
  verificationLinkInvalid: 'Verification token not valid.',

  // An account that nobody can sign in with
  accountClosed: 'Your account is closed',
  aboutClosedAccount: 'This Tessary has been closed, so you can no longer log in with it.',
  accountSuspended: 'Your account is suspended',
  aboutSuspendedAccount: 'You can’t log in while your Tessary is suspended.',
  suspendedUntil: 'You can log in again from {date}.',
  suspendedSince: 'Suspended since {date}.',

  // The frame of the account's pages
  returnTo: 'Return to {app}',
} as const;
