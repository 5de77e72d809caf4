// Where a team's places are on the track, and how large their tiles are: rows of data for each size.
import type { CSSProperties } from 'react';
import type { PitchPosition } from '../../models/pitch-position';
import type { Breakpoint } from '../../ui/kit/breakpoints';

export type PickedPlayerSlotSize = 'small' | 'normal' | 'medium';

/** The measurements of a tile, in pixels. */
interface PitchGeometry {
  tile: readonly [width: number, height: number];
  /** With room above the card for a button or a checkbox. */
  editableTile?: readonly [width: number, height: number];
  card: readonly [width: number, height: number];
  /** The height of the picture. */
  image: number;
  /** Between the tiles of a row. */
  gap: number;
}

type GeometrySet = Record<PickedPlayerSlotSize, PitchGeometry>;

const team: GeometrySet = {
  small: { tile: [66, 100], card: [66, 80], image: 30, gap: 6 },
  normal: { tile: [73, 106], editableTile: [73, 118], card: [73, 96], image: 36, gap: 6 },
  medium: { tile: [90, 147], card: [90, 117], image: 46, gap: 10 },
};

const geometries: Record<'team' | 'lineup', GeometrySet> = {
  team,
  lineup: { ...team, small: { ...team.small, tile: [66, 105], card: [66, 85] } },
};

export const slotSizeFor = (width: Breakpoint): PickedPlayerSlotSize => (width <= 400 ? 'normal' : 'medium');

export const geometryFor = (type: 'team' | 'lineup', size: PickedPlayerSlotSize) => geometries[type][size];

/** The CSS variables that the styles of a tile need. */
export function measuresOf(geometry: PitchGeometry, isEditable: boolean) {
  const tile = (isEditable ? geometry.editableTile : undefined) ?? geometry.tile;
  return {
    '--tile-width': `${tile[0]}px`,
    '--tile-height': `${tile[1]}px`,
    '--card-height': `${geometry.card[1]}px`,
    '--image-height': `${geometry.image}px`,
    '--gap': `${geometry.gap}px`,
  } as CSSProperties;
}

/** Fits the rows to the number of places. Places missing from `rows` join the last row while there is room, then get new ones. */
export function rowsOf(rows: readonly (readonly number[])[], places: number): number[][] {
  const fittedRows = rows.map((row) => row.filter((number) => number <= places)).filter((row) => row.length);
  const columns = Math.max(...rows.map((row) => row.length));
  for (let number = fittedRows.flat().length + 1; number <= places; number++) {
    const lastRow = fittedRows.at(-1);
    if (lastRow && lastRow.length < columns) lastRow.push(number);
    else fittedRows.push([number]);
  }
  return fittedRows;
}

export const isConstructor = ({ slug }: Pick<PitchPosition, 'slug'>) => slug === 'constructor';
