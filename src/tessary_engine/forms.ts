// Every form of the account and of signing in.
import { bankAccountName, confirmed, email, max, min, minYears, money, required } from '../l10n/validation';
import { declareForm, type Field } from './form/form';

/**
 * Shared by login, signUp and forgotPassword, so an address accepted in one passes the same rules
 * in the others. The satisfies clause checks the shape while as const keeps the literal types.
 */
const emailField = {
  label: 'email',
  kind: 'email',
  rules: [required, email, max(50)],
  autoComplete: 'username',
} as const satisfies Field;

/**
 * These rules also guard passwords that already exist, in login and in current_password. A form
 * isn't sent while a field breaks a rule, so a stricter minimum here would stop users with older,
 * shorter passwords before the service is asked.
 */
const passwordRules = [required, min(8), max(50)];
/**
 * Used at sign-up and in personalDetails, so a name that was accepted once still passes when the
 * user edits the details.
 */
const nameRules = [required, min(2), max(50)];

/** In dollars. */
export const MIN_WITHDRAWAL = 10;

/**
 * Spread into the fields where a password is chosen. The value new-password lets a password
 * manager suggest a fresh one instead of filling in the stored one.
 */
const newPassword = { kind: 'password', autoComplete: 'new-password' } as const;

/**
 * The keys are the names under which values reach onSubmit and under which the service's field
 * errors are looked up, so renaming one affects its page too. Spelling differs between forms:
 * signUp has first_name, personalDetails has firstName. An empty rule list, as for
 * marketing_consent, lets the form be sent whatever the value.
 */
export const forms = {
  login: declareForm({
    email: emailField,
    password: { label: 'password', kind: 'password', rules: passwordRules, autoComplete: 'current-password' },
  }),
  signUp: declareForm({
    first_name: { label: 'firstName', rules: nameRules, autoComplete: 'given-name', isHalf: true },
    last_name: { label: 'lastName', rules: nameRules, autoComplete: 'family-name', isHalf: true },
    email: emailField,
    password: { label: 'password', rules: passwordRules, ...newPassword },
    born_at: { label: 'dateOfBirth', kind: 'birthday', rules: [required, minYears(18)] },
    marketing_consent: { label: 'marketingConsent', kind: 'consent', rules: [] },
  }),
  forgotPassword: declareForm({ email: emailField }),
  resetPassword: declareForm({
    password: { label: 'newPassword', rules: passwordRules, ...newPassword },
    password_confirmation: { label: 'repeatNewPassword', rules: [...passwordRules, confirmed], ...newPassword },
  }),
  changePassword: declareForm({
    current_password: {
      label: 'oldPassword',
      kind: 'password',
      rules: passwordRules,
      autoComplete: 'current-password',
    },
    new_password: { label: 'newPassword', rules: passwordRules, ...newPassword },
    new_password_confirmation: {
      label: 'repeatNewPassword',
      rules: [required, confirmed, ...passwordRules],
      ...newPassword,
    },
  }),
  personalDetails: declareForm({
    firstName: { label: 'firstName', rules: nameRules, autoComplete: 'given-name' },
    lastName: { label: 'lastName', rules: nameRules, autoComplete: 'family-name' },
    bornAt: { label: 'dateOfBirth', kind: 'birthday', rules: [required] },
  }),
  address: declareForm({
    country: { label: 'homeCountry', kind: 'country', rules: [required] },
    line1: { label: 'addressLine1', rules: [required], autoComplete: 'address-line1' },
    line2: { label: 'addressLine2', rules: [required], autoComplete: 'address-line2' },
    city: { label: 'city', rules: [required], autoComplete: 'address-level2' },
    region: { label: 'region', rules: [required], autoComplete: 'address-level1' },
    postcode: { label: 'postcode', rules: [required], autoComplete: 'postal-code' },
  }),
  withdrawalAmount: declareForm({
    amount: { label: 'withdrawalAmount', kind: 'amount', rules: [required, money, min(MIN_WITHDRAWAL), max(5000)] },
    password: { label: 'tessaryPassword', kind: 'password', rules: [required], autoComplete: 'current-password' },
  }),
  bankDetails: declareForm({
    account_name: { label: 'bankAccountName', rules: [required, bankAccountName], autoComplete: 'name' },
    iban: { label: 'iban', rules: [required] },
    bic_swift: { label: 'bicSwift', rules: [required, min(8), max(11)] },
  }),
  withdrawalCode: declareForm({
    verification_code: { label: 'verificationCode', kind: 'code', rules: [required] },
  }),
};
