// The verification of a user: the address, the documents, and the status of each.
import * as v from 'valibot';
import { type Contract, exactly, formOf, mayHold, nothing } from './call';
import { anyId, flag, instant, text } from './values';

/**
 * The reply to saving an address. `country` may be any text here, while the request accepts only a
 * code of two capital letters.
 */
export const address = mayHold({
  id: anyId,
  address_1: text,
  address_2: text,
  city: text,
  region: text,
  postcode: text,
  country: text,
});

/**
 * `kind`, `doc_type` and `side` are free texts here, though a request may only use the listed
 * values. A reply with a new type of document therefore still passes.
 */
export const verificationDocument = mayHold({
  id: anyId,
  user_id: anyId,
  country_iso: text,
  kind: text,
  doc_type: text,
  side: text,
  verification_document_url: text,
  created_at: instant,
  updated_at: instant,
  expiry_date: instant,
});

/**
 * A closed list: a reply with any other status breaks the contract, so a new status has to be
 * added here first.
 */
const status = v.picklist(['unverified', 'submitted', 'is_verifying', 'rejected', 'verified']);

/**
 * Each status is checked by itself, and no rule ties them together: 'verified' for the whole
 * passes beside 'submitted' for the selfie. The address has two, one for its details and one for
 * its document.
 */
export const verificationStatuses = mayHold({
  verification_status: status,
  personal_details_verification_status: status,
  address_details_verification_status: status,
  selfie_verification_status: status,
  identity_verification_status: status,
  address_verification_status: status,
});

/**
 * "DE" passes; "de" and "DEU" don't. An address may have null instead, a document may not.
 */
const countryCode = v.pipe(text, v.regex(/^[A-Z]{2}$/));

/** All keys are sent: null for what the user hasn't entered. */
const savedAddress = {
  body: exactly({
    address: exactly({
      address_1: v.nullable(text),
      address_2: v.nullable(text),
      city: v.nullable(text),
      region: v.nullable(text),
      postcode: v.nullable(text),
      country: v.nullable(countryCode),
      country_id: v.nullable(countryCode),
      user_id: v.nullable(text),
    }),
  }),
  reply: address,
};

/**
 * `as const` keeps the exact names in the type, so the picklist that spreads them knows its values
 * and not just texts.
 */
const identityPapers = [
  'passport',
  'card_id',
  'driving_licence',
  'residence_permit',
  'visa',
  'voter_id',
  'tax_id',
] as const;
/**
 * Joined with the identity papers into one list for `doc_type`.
 */
const addressPapers = ['utility_bill', 'car_insurance', 'home_insurance', 'other'] as const;

/**
 * A form is flat, so the nesting is written into the names of its fields, and each must match to
 * the bracket. The document itself has to be a file, not a text. A refusal lists its messages
 * under `verification_document`.
 */
const sentDocument = {
  body: formOf({
    'verification_document[kind]': v.picklist(['selfie', 'identity', 'address']),
    'verification_document[doc_type]': v.picklist(['selfie', ...identityPapers, ...addressPapers]),
    'verification_document[side]': v.picklist(['front', 'back']),
    'verification_document[country_iso]': countryCode,
    'verification_document[verification_document]': v.file(),
  }),
  reply: verificationDocument,
  refusal: mayHold({ errors: mayHold({ verification_document: v.array(text) }) }),
};

/**
 * The PUT path admits only the three kinds that the form's `kind` field accepts, so a new kind has
 * to be added in both places. Creating and changing an address share one definition, and so do
 * sending and replacing a document.
 */
export const verificationCalls: Contract = {
  'GET /verifications/current': {
    reply: mayHold({ requires_session_refresh: flag, verification_statuses: verificationStatuses }),
  },
  'POST /verifications': { reply: nothing },
  'POST /addresses': savedAddress,
  'PUT /addresses/:id': savedAddress,
  'POST /verification_documents': sentDocument,
  'PUT /verification_documents/:kind(selfie|identity|address)': sentDocument,
};
