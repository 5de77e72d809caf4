// Errors of the account service on the pages of signed-in users, about their account and devices.
import type { DeviceRow } from '../../models/device';
import { objectOf } from '../../models/json';
import { AdapterError, accountFailures, failureCodes, RequestException } from '../../shared/errors';
import { codeOf, type ErrorReader } from '../remote';
import { fieldErrorsOf, messagesOf, withServerErrors } from './account-errors';

type KnownDevice = Pick<DeviceRow, 'id'> & Partial<DeviceRow>;

/** Another record of the service has this device's push token. */
export class FcmTokenTakenException extends RequestException {
  override name = 'FcmTokenTakenException';
  readonly device: KnownDevice;
  constructor(device: KnownDevice) {
    super(accountFailures.pushTokenTaken);
    this.device = device;
  }
}

const WRONG_TYPE = 'Document type must be one of image/jpg,image/gif,image/png';

export const documentUploadError: ErrorReader = ({ errors }) => {
  const isWrongType = messagesOf(objectOf(errors).verification_document)[0]?.startsWith(WRONG_TYPE);
  return new RequestException(isWrongType ? accountFailures.wrongDocumentType : accountFailures.refusedDocument);
};

/** After a gateway's timeout, the service may still pay. So a 5xx counts as unanswered, not as a refusal. */
const forPayments =
  (read: ErrorReader): ErrorReader =>
  (body, status) =>
    status < 500 ? withServerErrors(read)(body, status) : new AdapterError(failureCodes.noAnswer, 'No answer');

export const withdrawalError = forPayments(({ errors }, status) => new RequestException(status, fieldErrorsOf(errors)));

/** `names` has the form's names for some fields of the service. */
export const refusedFields = (names: Record<string, string>) =>
  withServerErrors(({ errors }, status) => {
    const renamed = Object.entries(fieldErrorsOf(errors)).map(([name, texts]) => [names[name] ?? name, texts] as const);
    return new RequestException(status, Object.fromEntries(renamed));
  });

const CODE_EXPIRED = 10;
const BEGIN_AGAIN = 'This code is not valid, please begin the withdrawal process again.';

/** Whether the user has to begin again, for example after the code was used. */
export const isCodeExpired = (error: unknown) =>
  error instanceof RequestException && error.errors.verification_code?.[0] === BEGIN_AGAIN;

export const withdrawalCodeError = forPayments((body, status) => {
  const { error } = body;
  const code = codeOf(body) ?? status;
  const isExpired = code === CODE_EXPIRED || typeof error !== 'string';
  return new RequestException(code, { verification_code: [isExpired ? BEGIN_AGAIN : error] });
});
