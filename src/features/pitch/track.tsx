// A team's track: the straight before the first corner, with its kerbs and the starting line.
import { memo } from 'react';
import styles from './track.module.css';

const WIDTH = 400;
const HEIGHT = 480;

/** The left edge of the asphalt; the right one mirrors it. */
const edgeAt = (y: number) => 74 - (104 * y) / HEIGHT;

const point = (x: number, y: number) => `${x.toFixed(1)} ${y.toFixed(1)}`;

/** The stripes of a kerb, which grow as they come nearer. */
function kerb(isWhite: boolean): string {
  const stripes: string[] = [];
  let y = 0;
  for (let index = 0; y < HEIGHT; index++) {
    const next = y + 9 + y / 14;
    const [wide, wider] = [5 + y / 40, 5 + next / 40];
    if (index % 2 === Number(isWhite)) {
      for (const side of [(x: number) => x, (x: number) => WIDTH - x]) {
        const corners = [
          point(side(edgeAt(y) - wide), y),
          point(side(edgeAt(y)), y),
          point(side(edgeAt(next)), next),
          point(side(edgeAt(next) - wider), next),
        ];
        stripes.push(`M${corners.join('L')}z`);
      }
    }
    y = next;
  }
  return stripes.join('');
}

/** The line is a chequered band across the track. */
function finishLine(): string {
  const squares: string[] = [];
  const columns = 24;
  const rows = [14, 20, 27];
  for (let row = 0; row < 2; row++) {
    const [top, bottom] = [rows[row] as number, rows[row + 1] as number];
    const x = (column: number, y: number) => edgeAt(y) + ((WIDTH - 2 * edgeAt(y)) * column) / columns;
    for (let column = row; column < columns; column += 2) {
      const corners = [
        point(x(column, top), top),
        point(x(column + 1, top), top),
        point(x(column + 1, bottom), bottom),
        point(x(column, bottom), bottom),
      ];
      squares.push(`M${corners.join('L')}z`);
    }
  }
  return squares.join('');
}

const drawing = { red: kerb(false), white: kerb(true), line: finishLine() };
const asphalt = `M${[
  point(edgeAt(0), 0),
  point(WIDTH - edgeAt(0), 0),
  point(WIDTH - edgeAt(HEIGHT), HEIGHT),
  point(edgeAt(HEIGHT), HEIGHT),
].join('L')}z`;

/** Doesn't rerender with the team. */
export const Track = memo(() => (
  <svg
    className={styles.track}
    viewBox={`0 0 ${WIDTH} ${HEIGHT}`}
    preserveAspectRatio="none"
    aria-hidden="true"
    focusable="false"
  >
    <path className={styles.asphalt} d={asphalt} />
    <path className={styles.red} d={drawing.red} />
    <path className={styles.white} d={drawing.white} />
    <path className={styles.line} d={drawing.line} />
  </svg>
));
