// Pictures of faces and papers: which sides are wanted, and what follows from those that are there.
import type { PaperSide } from '../../data/calls/account-calls';
import type { AccountText } from '../../l10n';
import type { DocumentRow } from '../../models/document';

/** One side of a paper. */
export interface Picture {
  /** Tells it from one that is taken in its place. */
  id: string;
  /** The other side is asked for in the same way. */
  source: 'camera' | 'file';
  isSent: boolean;
  /** On this phone; nothing of one that was sent at an earlier visit. */
  file?: File;
  /** Where the service has it. */
  url?: string;
}

export type Pictures = { readonly [Side in PaperSide]?: Picture };

/** What was sent at an earlier visit. The back side of a paper that another type has replaced stays with the service. */
export function sentPictures(documents: readonly Pick<DocumentRow, 'id' | 'side' | 'type' | 'url'>[]): Pictures {
  const front = documents.find(({ side }) => side === 'front');
  const ofOnePaper = documents.filter(({ type }) => type === front?.type);
  return Object.fromEntries(ofOnePaper.map(({ id, side, url }) => [side, { id, url, source: 'file', isSent: true }]));
}

type NextAction = { do: 'send'; side: PaperSide } | { do: 'add'; by: Picture['source'] } | { do: 'finish' };

export function nextAction(pictures: Pictures, needsBack: boolean): NextAction {
  const { front } = pictures;
  for (const side of needsBack ? (['front', 'back'] as const) : (['front'] as const)) {
    const picture = pictures[side];
    if (!picture) return { do: 'add', by: front?.source ?? 'file' };
    if (!picture.isSent) return { do: 'send', side };
  }
  return { do: 'finish' };
}

/** Which side the next picture shows. */
export const sideToAdd = ({ front }: Pictures): PaperSide => (front ? 'back' : 'front');

const MB = 1024 * 1024;
export const MOST_MEGABYTES = 10;
const extensions = ['jpg', 'jpeg', 'gif', 'png'];
export const acceptedFiles = extensions.map((extension) => `.${extension}`).join();

/** The service goes by the ending of a name, and knows it in small letters only. Cameras write "IMG_1.JPG". */
export const sentName = (name: string) => name.replace(/[^.]+$/, (ending) => ending.toLowerCase());

/** What speaks against a file, if anything. */
export function fileFault(t: AccountText, { name, size }: Pick<File, 'name' | 'size'>): string | undefined {
  if (!extensions.includes(sentName(name).split('.').at(-1) ?? '')) return t('fileTypeNotSupported', { name });
  if (size <= MOST_MEGABYTES * MB) return undefined;
  return t('fileTooLarge', { size: `${(size / MB).toFixed(2)}MB`, limit: MOST_MEGABYTES });
}

export const onlySent = (pictures: Pictures): Pictures =>
  Object.fromEntries(Object.entries(pictures).filter(([, { isSent }]) => isSent));
