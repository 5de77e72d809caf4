// The three documents that the service wants: their accepted types, and how to photograph them.
import type { DocumentKind } from '../../data/calls/account-calls';

interface DocumentRules {
  step: number;
  types: readonly string[];
  /** Taken with the front camera. */
  isFace?: boolean;
  /** The advice for a photo, and for a file. */
  photoRule: 'showFace' | 'showDocument' | 'showRecentDocument';
  fileRule: 'uploadRule' | 'uploadRecentRule';
}

export const documentRules: Record<DocumentKind, DocumentRules> = {
  selfie: { step: 3, types: ['selfie'], isFace: true, photoRule: 'showFace', fileRule: 'uploadRule' },
  identity: {
    step: 4,
    types: ['passport', 'card_id', 'driving_licence', 'residence_permit', 'visa', 'voter_id', 'tax_id'],
    photoRule: 'showDocument',
    fileRule: 'uploadRule',
  },
  address: {
    step: 5,
    types: ['utility_bill', 'car_insurance', 'home_insurance', 'other'],
    photoRule: 'showRecentDocument',
    fileRule: 'uploadRecentRule',
  },
};
