// An invented race track, for a circuit without a picture: always the same one for the same name.
import styles from './circuit-drawing.module.css';

type Point = readonly [x: number, y: number];

const WIDTH = 360;
const HEIGHT = 190;

/** Random numbers from 0 to 1, always the same ones for the same text. */
function seededRandom(text: string) {
  let state = 2166136261;
  for (const letter of text) state = Math.imul(state ^ letter.charCodeAt(0), 16777619);
  return () => {
    state = Math.imul(state ^ (state >>> 15), 2246822519) + 1;
    return ((state ^ (state >>> 13)) >>> 0) / 2 ** 32;
  };
}

/** The corners in their order. Every third one lies further inside. */
function cornersOf(name: string): Point[] {
  const random = seededRandom(name);
  const count = 9 + Math.floor(random() * 4);
  const start = random() * Math.PI;
  return Array.from({ length: count }, (_, index) => {
    const angle = start + ((index + random() * 0.5) / count) * 2 * Math.PI;
    const reach = index % 3 === 2 ? 0.4 + random() * 0.25 : 0.8 + random() * 0.2;
    return [WIDTH / 2 + Math.cos(angle) * reach * 150, HEIGHT / 2 + Math.sin(angle) * reach * 76];
  });
}

const toward = ([x, y]: Point, [toX, toY]: Point, length: number): Point => {
  const share = Math.min(length / Math.hypot(toX - x, toY - y), 0.5);
  return [x + (toX - x) * share, y + (toY - y) * share];
};
const text = (point: Point) => point.map((value) => value.toFixed(1)).join(' ');

/** Straights between round corners. */
function trackOf(corners: readonly Point[]): string {
  const bends = corners.map((corner, index) => {
    const before = corners.at(index - 1) as Point;
    const after = corners[(index + 1) % corners.length] as Point;
    return `${text(toward(corner, before, 26))}Q${text(corner)} ${text(toward(corner, after, 26))}`;
  });
  return `M${bends.join('L')}Z`;
}

/** Moves the start line to the middle of the longest straight. */
function startOf(corners: readonly Point[]) {
  const straights = corners.map((from, index) => {
    const to = corners[(index + 1) % corners.length] as Point;
    return { from, to, length: Math.hypot(to[0] - from[0], to[1] - from[1]) };
  });
  const { from, to } = straights.reduce((longest, one) => (one.length > longest.length ? one : longest));
  const angle = (Math.atan2(to[1] - from[1], to[0] - from[0]) * 180) / Math.PI;
  return `translate(${text([(from[0] + to[0]) / 2, (from[1] + to[1]) / 2])}) rotate(${angle.toFixed(1)})`;
}

export function CircuitDrawing({ name }: { name: string }) {
  const corners = cornersOf(name);
  const track = trackOf(corners);
  return (
    <svg className={styles.drawing} viewBox={`0 0 ${WIDTH} ${HEIGHT}`} aria-hidden="true">
      <path className={styles.kerb} d={track} />
      <path className={styles.asphalt} d={track} />
      <g transform={startOf(corners)}>
        <path className={styles.line} d="M0 -9V9" />
        <path className={styles.arrow} d="M8 -17h16m-5 -4l5 4l-5 4" />
      </g>
    </svg>
  );
}
