// The country and type of a step's document. Those of a document that was sent before are preselected.
import { useState } from 'react';
import type { DocumentKind } from '../../data/calls/account-calls';
import { useModel, useStore } from '../../foundation/store/use-store';
import type { DocumentRow } from '../../models/document';
import { documentRules } from './document-rules';

export interface ChosenDocument {
  kind: DocumentKind;
  /** Empty while none is chosen. */
  type: string;
  /**
   * Decides whether `nextAction` asks for a back picture after the front.
   */
  needsBack: boolean;
  countryId: string;
}

/**
 * Combines three sources by priority: what the user picks now, the document sent before, and the
 * home country from the address or account.
 */
export function useDocumentChoice(kind: DocumentKind, documents: readonly DocumentRow[]) {
  const sentDocument = documents.find(({ side }) => side === 'front');
  const account = useModel('account', null).model;
  const address = useModel('accountAddress', null).model;
  const countries = useStore('countries', null).rows;
  // An undefined field means that the user hasn't touched it, while an empty type means that it
  // was cleared.
  const [userChoice, choose] = useState<{ countryId?: string; type?: string }>({});
  const { types } = documentRules[kind];
  const hasNationality = kind === 'identity';

  const homeCountryId = address?.countryId || account?.countryId || '';
  // Only an identity document can have a country of its own. An empty value falls through to the
  // home country.
  const countryId = (hasNationality && (userChoice.countryId ?? sentDocument?.countryId)) || homeCountryId;
  // `??` keeps the empty type that `chooseCountry` sets, where `||` would bring back the type sent
  // before. A selfie has a single type, which is preselected.
  const type = userChoice.type ?? sentDocument?.type ?? (types.length === 1 ? types[0] : undefined) ?? '';
  // Empty while the country isn't among the loaded ones, so no identity type is offered then.
  const allowedTypes = countries.find(({ id }) => id === countryId)?.allowedDocumentTypes ?? [];
  const needsBack = hasNationality && allowedTypes.some(({ id, backSideRequired }) => id === type && backSideRequired);
  const chosenDocument: ChosenDocument = { kind, type, needsBack, countryId };
  return {
    chosenDocument,
    types: hasNationality ? types.filter((one) => allowedTypes.some(({ id }) => id === one)) : types,
    /** Also clears the type: each country accepts other documents. */
    chooseCountry: (id: string) => choose({ countryId: id, type: '' }),
    // Keeps the country that the user has picked.
    chooseType: (one: string) => choose({ ...userChoice, type: one }),
  };
}

export type DocumentChoice = Omit<ReturnType<typeof useDocumentChoice>, 'chosenDocument'>;
