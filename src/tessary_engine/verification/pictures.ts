// The pictures of a document's sides: what a step does next, and which files are accepted.
import type { DocumentSide } from '../../data/calls/account-calls';
import type { AccountText } from '../../l10n';
import type { DocumentRow } from '../../models/document';

export interface Picture {
  /** New for each picture, also of the same side. */
  id: string;
  /** The back side is requested from the same source as the front. */
  source: 'camera' | 'file';
  isSent: boolean;
  /** Undefined if it was sent at an earlier visit. */
  file?: File;
  /** The service's copy, if it was sent at an earlier visit. */
  url?: string;
}

export type Pictures = { readonly [Side in DocumentSide]?: Picture };

/** The pictures of earlier visits. The service keeps the back of a card that a passport has replaced: it is left out. */
export function sentPictures(documents: readonly Pick<DocumentRow, 'id' | 'side' | 'type' | 'url'>[]): Pictures {
  const front = documents.find(({ side }) => side === 'front');
  const ofOneDocument = documents.filter(({ type }) => type === front?.type);
  return Object.fromEntries(
    ofOneDocument.map(({ id, side, url }) => [side, { id, url, source: 'file', isSent: true }]),
  );
}

type NextAction = { do: 'send'; side: DocumentSide } | { do: 'add'; source: Picture['source'] } | { do: 'finish' };

export function nextAction(pictures: Pictures, needsBack: boolean): NextAction {
  const { front } = pictures;
  for (const side of needsBack ? (['front', 'back'] as const) : (['front'] as const)) {
    const picture = pictures[side];
    if (!picture) return { do: 'add', source: front?.source ?? 'file' };
    if (!picture.isSent) return { do: 'send', side };
  }
  return { do: 'finish' };
}

export const sideToAdd = ({ front }: Pictures): DocumentSide => (front ? 'back' : 'front');

const MB = 1024 * 1024;
export const MAX_MEGABYTES = 10;
const extensions = ['jpg', 'jpeg', 'gif', 'png'];
export const acceptedFiles = extensions.map((extension) => `.${extension}`).join();

/** The service takes the type from the extension, which must be in lower case. Cameras write "IMG_1.JPG". */
export const sentName = (name: string) => name.replace(/[^.]+$/, (ending) => ending.toLowerCase());

/** Why a file can't be sent; undefined if it can. */
export function fileFault(t: AccountText, { name, size }: Pick<File, 'name' | 'size'>): string | undefined {
  if (!extensions.includes(sentName(name).split('.').at(-1) ?? '')) return t('fileTypeNotSupported', { name });
  if (size <= MAX_MEGABYTES * MB) return undefined;
  return t('fileTooLarge', { size: `${(size / MB).toFixed(2)}MB`, limit: MAX_MEGABYTES });
}

export const onlySent = (pictures: Pictures): Pictures =>
  Object.fromEntries(Object.entries(pictures).filter(([, { isSent }]) => isSent));
