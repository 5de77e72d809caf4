// English texts of the account and the wallet, except those of signing in. Only Spanish has translations.
import { verificationTexts } from './verification-texts';

/**
 * `as const` keeps each text as a literal type. From such literals index.ts works out which values
 * a lookup must be given, so a text with {amount} can't be looked up without an amount; as plain
 * strings, the placeholders would be invisible to the compiler. Renaming a placeholder therefore
 * affects the callers as well as the translations, which must have the same ones. The verification
 * texts are spread first, so a key repeated below would replace theirs. A text with `one` and
 * `other` is chosen by its count: 1 gives "1 Transaction in total", 0 gives "0 Transactions in
 * total".
 */
export const accountTexts = {
  ...verificationTexts,
  nationality: 'Nationality',

  // Documents that prove an identity or an address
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

  // Changing the password
  saveChanges: 'Save Changes',
  passwordChanged: 'Your password has been changed.',

  // Confirming an e-mail address
  verifyingYourEmail: 'Verifying your email...',
  emailVerified: 'Thank you for verifying your email address.',
  loggedInAs: 'You are logged in as {email}.',
  notYourAccount: 'Not your account?',
  verificationLinkUsed: 'Verification token already used.',
  verificationLinkInvalid: 'Verification token not valid.',

  // Closed and suspended accounts
  accountClosed: 'Your account is closed',
  aboutClosedAccount: 'This Tessary has been closed, so you can no longer log in with it.',
  accountSuspended: 'Your account is suspended',
  aboutSuspendedAccount: 'You can’t log in while your Tessary is suspended.',
  suspendedUntil: 'You can log in again from {date}.',
  suspendedSince: 'Suspended since {date}.',

  // Balance and transactions
  date: 'Date',
  concept: 'Concept',
  description: 'Description',
  transactionsInTotal: { one: '{count} Transaction in total', other: '{count} Transactions in total' },
  noTransactions: 'No transactions yet',
  aboutNoTransactions: 'Your winnings, payments and withdrawals will appear here.',

  // Withdrawing
  amountStep: 'Amount',
  paymentStep: 'Payment',
  verificationStep: 'Verification',
  currentBalance: 'Current balance:',
  withdrawAmount: 'Withdraw Amount:',
  balanceAfterWithdraw: 'Balance after withdraw:',
  totalToWithdraw: 'Total to Withdraw Now:',
  payoutMethod: 'Where should your money go?',
  bankAccount: 'Bank Account',
  debitCard: 'Card',
  debitCardsOnly: 'Debit Cards Only',
  skrill: 'Skrill',
  neteller: 'Neteller',
  methodComingSoon: 'Coming Soon',
  codeWasSent:
    'A verification code was sent to your email. Please visit your mailbox (also check your spam folder) and copy and paste the code below.',
  codeMayBeSent:
    'Your request may not have reached us. If you get a code by email, enter it below. If not, go back a step and try again. Your money stays in your balance until you enter a code.',
  beginWithdrawalAnew: 'Begin a new withdrawal',
  withdrawalNotSent: 'Your withdrawal hasn’t been sent yet',
  leaveWithoutWithdrawal: 'If you leave now, you have to enter your bank details again.',
  withdrawalUncertain:
    'Your withdrawal of {amount} may not have gone through. Confirm it again with the code: nothing is withdrawn twice.',
  withdrawalSubmitted: 'Your withdrawal request for {amount} has been successfully submitted.',
  withdrawalTakesDays: 'Please note that it may take a few days for the funds to reach your account.',
  thanksForUsing: 'Thank you for using Tessary.',

  // Settings
  notifications: 'Notifications',
  pushNotifications: 'Push notifications',
  devices: 'Devices',
  connectedDevices: 'Connected Devices',
  noDevices: 'No Devices',
  applications: 'Applications',
  applicationsAbout: 'Choose which games can send you notifications. You choose the topics in each game.',
  privacyAndSecurity: 'Privacy & Security',
  responsibleGaming: 'Responsible Gaming',

  // Suspending the account
  suspendAccount: 'Suspend Account',
  suspendMyAccount: 'Suspend My Account',
  suspendingAccount: 'Suspending Account...',
  aboutSuspending:
    'Exclude yourself from Tessary by selecting an exclusion period. Before excluding yourself you should withdraw your funds from your account. Once you exclude yourself you will be logged out of your account and will not be able to log in until your exclusion period has passed. This action cannot be undone once you confirm your exclusion.',
  suspendByMail: 'Alternatively, you can also exclude yourself by sending an email to',
  suspensionWarning:
    'Once you exclude yourself you will be logged out of your account and will not be able to log in until your exclusion period has passed.',
  suspensionIsFinal: 'This action cannot be undone once you confirm your exclusion.',
  exclusionPeriod: 'Exclusion period',
  selectAnOption: 'Select an option',
  sixMonths: '6 Months',
  oneYear: '1 Year',
  twoYears: '2 Years',
  threeYears: '3 Years',

  // Closing the account
  closeAccount: 'Close Account',
  closingAccount: 'Closing Account...',
  aboutClosing:
    'You can close your Tessary by clicking below. Before closing your account please ensure you have withdrawn all your funds from your account. Once you have closed your Tessary you will be logged out of your account and will not be able to log in again. This action cannot be undone once you close your account.',
  closeByMail: 'Alternatively, you can close your account by emailing',
  closingWarning:
    'Once you have closed your Tessary you will be logged out of your account and will not be able to log in again.',
  closingIsFinal: 'This action cannot be undone once you confirm to close your account.',
  importantNotice: 'Important notice',
  moneyLeft: 'You still have {amount} in your account.',
  withdrawFirst: 'Withdraw first',
  notExcluded: 'We got no confirmation, so your account may still be open. Check your connection and try again.',

  // The frame of the account's pages
  returnTo: 'Return to {app}',
} as const;
