// `Artwork` is a drawing for what has no picture, such as a driver, car or team, in the colour of the text around it.
import type { ReactNode } from 'react';

/**
 * Keeps a table of named drawings and renders one of them as an inline SVG. Shapes without a fill
 * of their own inherit the text colour from the svg element, and white parts with some opacity
 * lighten what lies beneath them. The shoulders and tyres are shared between drawings, so a change
 * to them shows in several.
 */
const shoulders = <path d="M3 48c1-9 8-13 15-14h12c7 1 14 5 15 14z" fillOpacity="0.75" />;
/**
 * The centre and radius are in units of the drawing's viewBox. The lighter hub scales with the
 * tyre: a radius of 9 gives a hub of 3.75.
 */
const tyre = (x: number, y: number, radius: number) => (
  <>
    <circle cx={x} cy={y} r={radius} />
    <circle cx={x} cy={y} r={radius / 2.4} fill="#fff" fillOpacity="0.55" />
  </>
);

type Drawing = { viewBox: string; shape: ReactNode };

/**
 * The satisfies clause checks each entry but keeps the literal keys, so ArtworkName is a union of
 * exactly these names and not just string. The viewBoxes differ in proportion, and coordinates are
 * only valid within their own. The league's begins at -4 and spans 56, which leaves a margin of 4
 * around a 48 by 48 area.
 */
const drawings = {
  driver: {
    viewBox: '0 0 48 48',
    shape: (
      <>
        {shoulders}
        <path d="M24 6c-9 0-15 6-15 14 0 5 1 9 3 12 1 2 3 3 5 3h14c2 0 4-1 5-3 2-3 3-7 3-12 0-8-6-14-15-14z" />
        <path d="M12 19h24c1 0 1 8-2 9H14c-3-1-3-9-2-9z" fill="#fff" fillOpacity="0.8" />
      </>
    ),
  },
  rider: {
    viewBox: '0 0 48 48',
    shape: (
      <>
        {shoulders}
        <path d="M25 6C15 6 9 12 9 20l1 9c3 5 8 7 14 7s11-2 14-7l2-9C40 12 35 6 25 6z" />
        <path d="M10 17c9-3 19-3 28 0l-1 8c-8 3-18 3-26 0z" fill="#fff" fillOpacity="0.8" />
        <path d="M20 31h8v2h-8z" fill="#fff" fillOpacity="0.5" />
      </>
    ),
  },
  car: {
    viewBox: '0 0 120 32',
    shape: (
      <>
        <path d="M0 26h12l30-9 14-2 6-8h9l22 8h9V8h-6V4h20v9h-6l-3 13H40l-6 3H0z" />
        <path d="M48 16q4-8 14-8" fill="none" stroke="currentcolor" strokeWidth="2" />
        {tyre(25, 23, 8)}
        {tyre(95, 22, 9)}
      </>
    ),
  },
  motorbike: {
    viewBox: '0 0 60 34',
    shape: (
      <>
        <path d="M12 25l7-15 5-5 3 1-2 5 12 3 14-6 4 2-8 7-4 9H23l-3-8-6 9z" />
        {tyre(11, 24, 9)}
        {tyre(48, 24, 9)}
      </>
    ),
  },
  team: {
    viewBox: '0 0 48 48',
    shape: (
      <>
        <path d="M24 3l18 5v15c0 11-8 18-18 22C14 41 6 34 6 23V8z" />
        <path d="M9 27L39 11v7L11 33z" fill="#fff" fillOpacity="0.6" />
      </>
    ),
  },
  league: {
    viewBox: '-4 -4 56 56',
    shape: (
      <>
        <path d="M14 9h20v11c0 7-4 12-10 12s-10-5-10-12z" />
        <path d="M14 13H7c0 8 3 12 8 12M34 13h7c0 8-3 12-8 12" fill="none" stroke="currentcolor" strokeWidth="3" />
        <path d="M22 31h4v5h5l2 5H15l2-5h5z" />
      </>
    ),
  },
  person: {
    viewBox: '0 0 48 48',
    shape: (
      <>
        <circle cx="24" cy="19" r="9" />
        <path d="M5 48c1-10 9-16 19-16s18 6 19 16z" />
      </>
    ),
  },
} satisfies Record<string, Drawing>;

export type ArtworkName = keyof typeof drawings;

/**
 * Sets no width or height, so the size is up to the class and the layout. It is hidden from screen
 * readers, so the text beside it has to say what is meant.
 */
export const Artwork = ({ name, className }: { name: ArtworkName; className?: string }) => (
  <svg className={className} viewBox={drawings[name].viewBox} fill="currentcolor" aria-hidden="true">
    {drawings[name].shape}
  </svg>
);
