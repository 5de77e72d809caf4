/*
 * Holds the steps of getting verified in their order and opens them by number. Numbers count from
 * 1, and `stepAt` turns them into an index, so 0 and numbers past the end give undefined.
 * `openStep` navigates to the route and target of a step, and `openStepAfter` does the same once a
 * save has succeeded; if the save fails, its error reaches the caller and no page opens.
 */
import type { DocumentKind } from '../../data/calls/account-calls';
import { navigate, rememberPage, type Target } from '../../foundation/navigation/navigation';
import type { RouteName } from '../../foundation/navigation/routes';
import type { AccountTextKey } from '../../l10n';
import type { VerificationStatuses } from '../../models/account';

export interface Step {
  label: AccountTextKey;
  title: AccountTextKey;
  to: RouteName;
  target?: Target;
  /** The field with the service's verdict on this step. */
  status: keyof VerificationStatuses;
}

/**
 * The three document steps share one route and differ only in this parameter.
 */
const documentPage = (documentType: DocumentKind) =>
  ({ to: 'zk/get-verified/document', target: { params: { documentType } } }) as const;

/**
 * The position in this list is the number of the step. `documentRules` repeats the numbers 3 to 5,
 * so both must change together.
 */
export const steps: readonly Step[] = [
  { label: 'stepIdentity', title: 'yourPersonalDetails', to: 'zk/get-verified/identity', status: 'personalDetails' },
  { label: 'stepHome', title: 'yourHomeAddress', to: 'zk/get-verified/home-address', status: 'addressDetails' },
  { label: 'selfie', title: 'submitSelfie', ...documentPage('selfie'), status: 'selfieDocument' },
  { label: 'stepDocument', title: 'submitIdentityDocument', ...documentPage('identity'), status: 'identityDocument' },
  { label: 'stepAddress', title: 'submitAddressDocument', ...documentPage('address'), status: 'addressDocument' },
];

/** The first step is 1. */
export const stepAt = (number: number) => steps[number - 1];

/** Opens a step once `saving` is done, unless the user has gone elsewhere meanwhile. */
export async function openStepAfter(saving: Promise<unknown>, number: number) {
  // Must come before the wait, as it remembers the page that is open now.
  const isStillHere = rememberPage();
  await saving;
  if (isStillHere()) await openStep(number);
}

export async function openStep(number: number) {
  const step = stepAt(number);
  // Reached with 0 or with 6, for example: callers must stop at `steps.length`.
  if (!step) throw new RangeError('Step not valid.');
  await navigate(step.to, step.target);
}
