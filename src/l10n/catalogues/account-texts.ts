// The texts of the account and wallet module in English: the template of the Spanish ones.
export const accountTexts = {
  accountSettings: 'Account Settings',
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
  email: 'Email',
  password: 'Password',
  firstName: 'First Name',
  lastName: 'Last Name',
  dateOfBirth: 'Date of Birth',
  marketingConsent: 'I am happy to receive information about Tessary and the games it is associated with',
  oldPassword: 'Old Password',
  newPassword: 'New Password',
  repeatNewPassword: 'Re-enter New Password',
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
  notSent: 'This could not be sent. Check your connection and try again.',
  notAnswered: 'The service can’t answer right now. Try again in a moment.',

  // Signing in and up
  logIn: 'Log In',
  loginWithYour: 'Login with your',
  forgotPassword: 'Forgot password?',
  newToTessary: 'New to Tessary?',
  createAnAccount: 'Create an account',
  signUp: 'Sign Up',
  createYour: 'Create your',
  aboutTessary: 'Tessary enables you to access multiple gaming environments, all with one account.',
  confirmBySigningUp: 'By clicking Sign Up I confirm I am 18 years or more and accept the',
  termsAndConditions: 'Terms and Conditions',
  and: 'and',
  privacyPolicy: 'Privacy Policy',
  alreadyHaveTessary: 'Already have a Tessary?',

  // A forgotten password
  resetYourPassword: 'Reset Your Password',
  aboutPasswordReset: 'Enter your email and we will send you a link to reset your password.',
  resetPassword: 'Reset Password',
  resetMailSent:
    'If that is a valid email address you will receive a reset password email shortly. Please click the link in the email (also check your spam folder) to set a new password.',
  returnToLogin: 'Return to Login',
  noTessaryYet: 'Don’t have a Tessary?',
  setNewPassword: 'Set Your New Password',
  changePassword: 'Change Password',
  passwordReset: 'Password reset successfully. You can now log in with your new password.',
  resetLinkInvalid: 'The reset token has expired or is invalid. Try again please.',
  saveChanges: 'Save Changes',
  passwordChanged: 'Your password has been changed.',

  // Confirming an e-mail address
  verifyYourEmail: 'Verify your email',
  verifyYour: 'Verify your',
  verificationMailSent:
    'We sent a verification email to {email}. Check your inbox (and spam) and click the link to use your Tessary.',
  noMailArrived: 'Email didn’t arrive?',
  resend: 'Resend',
  mailResent: 'Email resent to your inbox',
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
