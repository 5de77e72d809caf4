// Draws the pictures that games can use, in six paints: helmets for avatars, views of a race track for covers.

export const paints = {
  Crimson: '#b3122b',
  Cobalt: '#1446a0',
  Forest: '#1f6f4a',
  Amber: '#d98324',
  Violet: '#6a3fc0',
  Graphite: '#39424e',
};
type Paint = keyof typeof paints;

const kerb = (path: string, width = 5) =>
  `<path d="${path}" stroke="#fff" stroke-width="${width}"/><path d="${path}" stroke="#e10600" stroke-width="${width}" stroke-dasharray="9 9"/>`;

const bend = 'M-10 100C50 96 50 34 108 34s58 54 114 46';
const outside = 'M-10 76C30 74 42 12 108 12s74 50 114 46';

/** From the stands, from above, and from the driver's seat. */
const scenes = [
  `<path fill="#0003" d="M0 70l34-24 30 14 42-30 46 26 56-22v78H0z"/><path fill="#20262e" d="M-10 112C50 90 142 92 128 76 118 66 92 66 96 58h9c0 6 40 6 62 18 26 16 0 30-30 40H-10z"/>${kerb('M140 116C172 104 192 92 166 77 144 66 106 65 105 58', 4)}`,
  `<path d="${bend}" stroke="#20262e" stroke-width="40"/><path d="${bend}" stroke="#fff7" stroke-width="1.5" stroke-dasharray="14 12"/>${kerb(outside, 4)}`,
  `<path fill="#0003" d="M0 52h208v60H0z"/><path fill="#20262e" d="M90 52h28l80 60H10z"/><path fill="#fff" d="M102 52h4l3 14h-10zM98 74h12l4 20H94z"/>${kerb('M90 52L6 114M118 52l84 62')}`,
];

const cover = (paint: Paint) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 208 112" preserveAspectRatio="xMidYMid slice" fill="none"><defs><linearGradient id="sky" x2="0" y2="1"><stop stop-color="${paints[paint]}"/><stop offset="1" stop-color="#ffd9a0"/></linearGradient><linearGradient id="shade" x2="0" y2="1"><stop offset=".45" stop-color="#000" stop-opacity="0"/><stop offset="1" stop-color="#000" stop-opacity=".35"/></linearGradient></defs><path fill="url(#sky)" d="M0 0h208v112H0z"/><circle cx="150" cy="44" r="13" fill="#fff5d8"/>${scenes[Object.keys(paints).indexOf(paint) % scenes.length]}<path fill="url(#shade)" d="M0 0h208v112H0z"/></svg>`;

const helmet = (paint: Paint) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48"><path fill="#dfe5ee" d="M0 0h48v48H0z"/><path fill="${paints[paint]}" d="M24 8C14 8 8 15 8 24c0 5 1 9 3 12 1 2 3 3 5 3h15c3 0 5-1 6-3 2-3 3-7 3-12 0-9-6-16-16-16z"/><path fill="#fff" d="M22 8h5l2 12h-8z"/><path fill="#1b2129" d="M12 21h27c1 0 1 9-2 9H15c-3 0-4-9-3-9z"/><path fill="#fff6" d="M16 23h9l-3 5h-5z"/></svg>`;

const drawings = { cover, helmet };

export const pictureUrl = (kind: keyof typeof drawings, paint: string) => `/sandbox/pictures/${kind}/${paint}.svg`;

/** What lies at such an address; nothing when it is none. */
export function pictureAt(path: string): string | undefined {
  const [, kind, paint] = /^\/sandbox\/pictures\/(cover|helmet)\/(\w+)\.svg$/.exec(path) ?? [];
  const isKnown = paint !== undefined && Object.hasOwn(paints, paint);
  return isKnown ? drawings[kind as keyof typeof drawings](paint as Paint) : undefined;
}
