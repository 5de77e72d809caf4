// The country and type of a step's document. Those of a document that was sent before are preselected.
import { useState } from 'react';
import type { DocumentKind } from '../../data/calls/account-calls';
import { useModel, useStore } from '../../foundation/use-store';
import type { DocumentRow } from '../../models/document';
import { papers } from './papers';

export interface Paper {
  kind: DocumentKind;
  /** Empty while none is chosen. */
  type: string;
  needsBack: boolean;
  countryId: string;
}

export function usePaper(kind: DocumentKind, documents: readonly DocumentRow[]) {
  const known = documents.find(({ side }) => side === 'front');
  const account = useModel('account', null).model;
  const address = useModel('accountAddress', null).model;
  const countries = useStore('countries', null).rows;
  const [chosen, choose] = useState<{ countryId?: string; type?: string }>({});
  const { types } = papers[kind];
  const hasNationality = kind === 'identity';

  const home = address?.countryId || account?.countryId || '';
  const countryId = (hasNationality && (chosen.countryId ?? known?.countryId)) || home;
  const type = chosen.type ?? known?.type ?? (types.length === 1 ? types[0] : undefined) ?? '';
  const allowed = countries.find(({ id }) => id === countryId)?.allowedDocumentTypes ?? [];
  const needsBack = hasNationality && allowed.some(({ id, backSideRequired }) => id === type && backSideRequired);
  const paper: Paper = { kind, type, needsBack, countryId };
  return {
    paper,
    types: hasNationality ? types.filter((one) => allowed.some(({ id }) => id === one)) : types,
    /** Also clears the type: each country accepts other documents. */
    chooseCountry: (id: string) => choose({ countryId: id, type: '' }),
    chooseType: (one: string) => choose({ ...chosen, type: one }),
  };
}

export type PaperChoice = Omit<ReturnType<typeof usePaper>, 'paper'>;
