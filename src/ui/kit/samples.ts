// The samples on the kit's page. A file `NAME.samples.tsx` beside a control exports them as default, and is found automatically.
import type { ReactNode } from 'react';

export type Samples = {
  title: string;
  /** The samples' background: by default `surface`, as on a card. */
  ground?: 'canvas' | 'surface';
  /** A `wide` sample takes the whole line, as fields and panels do; the others stand side by side. */
  rows: readonly (readonly [name: string, sample: ReactNode, layout?: 'wide'])[];
};
