// Draws the pictures for games, in six paints: helmets for avatars, views of a race track for covers.

export const paints = {
  Crimson: '#b3122b',
  Cobalt: '#1446a0',
  Forest: '#1f6f4a',
  Amber: '#d98324',
  Violet: '#6a3fc0',
  Graphite: '#39424e',
};
type Paint = keyof typeof paints;

/**
 * Draws the path twice: a solid white line, then red dashes of 9 with gaps of 9, through which the
 * white shows. The path is open, so it relies on the `fill="none"` that `cover` sets on the root.
 */
const kerb = (path: string, width = 5) =>
  `<path d="${path}" stroke="#fff" stroke-width="${width}"/><path d="${path}" stroke="#e10600" stroke-width="${width}" stroke-dasharray="9 9"/>`;

/**
 * Stroked twice in the scene: 40 wide as the road, then thin and dashed as its centre line.
 */
const bend = 'M-10 100C50 96 50 34 108 34s58 54 114 46';
/**
 * Has to follow the upper edge of the road. At the top, the road's centre is at 34 and its edge at
 * 34 - 20 = 14; this line is at 12, so a kerb 4 wide covers 10 to 14. A change of `bend` or of the
 * road's width needs new numbers here.
 */
const outerEdge = 'M-10 76C30 74 42 12 108 12s74 50 114 46';
/**
 * A road in perspective, centred on 104, half the width of the picture: 28 wide at the height 52,
 * and 188 wide at the lower edge.
 */
const straight = '<path fill="#20262e" d="M90 52h28l80 60H10z"/>';

/**
 * Joined with an empty text, as turning the array into a text directly would put commas between
 * the marks.
 */
const repeat = (count: number, mark: (index: number) => string) =>
  Array.from({ length: count }, (_, i) => mark(i)).join('');
/**
 * Reaches down to 44 + 13 = 57, so scenes draw it first and let hills or ground cover its lower
 * part.
 */
const sun = '<circle cx="150" cy="44" r="13" fill="#fff5d8"/>';

/** The views for covers. `horizon` is the colour at the sky's lower end. */
const scenes = {
  track: {
    horizon: '#ffd9a0',
    drawing: `${sun}<path fill="#0003" d="M0 70l34-24 30 14 42-30 46 26 56-22v78H0z"/><path fill="#20262e" d="M-10 112C50 90 142 92 128 76 118 66 92 66 96 58h9c0 6 40 6 62 18 26 16 0 30-30 40H-10z"/>${kerb('M140 116C172 104 192 92 166 77 144 66 106 65 105 58', 4)}`,
  },
  bend: {
    horizon: '#e8e2c8',
    drawing: `<path d="${bend}" stroke="#20262e" stroke-width="40"/><path d="${bend}" stroke="#fff7" stroke-width="1.5" stroke-dasharray="14 12"/>${kerb(outerEdge, 4)}`,
  },
  grid: {
    horizon: '#ffd9a0',
    drawing: `${sun}<path fill="#0003" d="M0 52h208v60H0z"/>${straight}<path fill="#fff" d="M102 52h4l3 14h-10zM98 74h12l4 20H94z"/>${kerb('M90 52L6 114M118 52l84 62')}`,
  },
  night: {
    horizon: '#0b1026',
    drawing: `<path fill="#0008" d="M0 52V30h14v8h12V22h16v20h10V34h12v18h80V28h12v12h10V18h16v22h12v12z"/>${repeat(16, (i) => `<path fill="#ffe9a8" d="M${(i * 53) % 200} ${32 + ((i * 7) % 16)}h2v3h-2z"/>`)}<path fill="#141a2b" d="M0 52h208v60H0z"/>${straight}${repeat(5, (i) => `<path stroke="#fff8" stroke-width="2" d="M${28 - i * 7} ${66 + i * 11}v-${24 + i * 4}M${180 + i * 7} ${66 + i * 11}v-${24 + i * 4}"/><circle cx="${28 - i * 7}" cy="${42 + i * 7}" r="${2 + i / 2}" fill="#fffbe0"/><circle cx="${180 + i * 7}" cy="${42 + i * 7}" r="${2 + i / 2}" fill="#fffbe0"/>`)}<path stroke="#fff" stroke-width="2" stroke-dasharray="6 8" d="M104 54v58"/>`,
  },
  harbour: {
    horizon: '#cfe6f2',
    drawing: `<path fill="#1b5f7d" d="M0 50h208v40H0z"/>${repeat(9, (i) => `<path stroke="#fff5" d="M${(i * 47) % 190} ${55 + ((i * 5) % 22)}h${10 + i}"/>`)}${repeat(4, (i) => `<path fill="#fff" d="M${18 + i * 48} ${56 + (i % 2) * 6}h26l-5 7h-17zM${29 + i * 48} ${54 + (i % 2) * 6}V${30 + (i % 2) * 6}l11 24z"/>`)}<path fill="#20262e" d="M-4 116V92c70 2 120-18 216-16v40z"/>${kerb('M-4 90c70 2 120-18 216-16', 4)}`,
  },
  finish: {
    horizon: '#f3d7c0',
    drawing: `<path fill="#0005" d="M0 34h70v34H0zM138 34h70v34h-70z"/>${repeat(60, (i) => `<circle cx="${(i % 15) * 4.6 + (i % 2 ? 140 : 3)}" cy="${39 + Math.floor(i / 15) * 7}" r="1.7" fill="${['#fff', '#ffd166', '#8ecae6', '#ef476f'][i % 4]}"/>`)}<path fill="#0003" d="M0 68h208v44H0z"/><path fill="#20262e" d="M78 52h52l62 60H16z"/><path stroke="#11151b" stroke-width="4" d="M64 78V24M144 78V24"/>${repeat(20, (i) => `<path fill="${(i + Math.floor(i / 10)) % 2 ? '#fff' : '#11151b'}" d="M${64 + (i % 10) * 8} ${20 + Math.floor(i / 10) * 7}h8v7h-8z"/>`)}`,
  },
};
type Scene = keyof typeof scenes;

/** "Crimson track", "Crimson bend" and so on. */
export const coverNames = Object.keys(scenes).flatMap((scene) =>
  Object.keys(paints).map((paint) => `${paint} ${scene}`),
);

/**
 * Paints in layers: the sky, the scene on top, then a shade that starts at 45% of the height and
 * reaches 35% black at the bottom. The gradient ids are the same in each cover, so covers put
 * inline into one page would share the first one's sky. With `slice`, the picture fills its frame
 * and is cropped.
 */
const cover = (paint: Paint, scene: Scene) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 208 112" preserveAspectRatio="xMidYMid slice" fill="none"><defs><linearGradient id="sky" x2="0" y2="1"><stop stop-color="${paints[paint]}"/><stop offset="1" stop-color="${scenes[scene].horizon}"/></linearGradient><linearGradient id="shade" x2="0" y2="1"><stop offset=".45" stop-color="#000" stop-opacity="0"/><stop offset="1" stop-color="#000" stop-opacity=".35"/></linearGradient></defs><path fill="url(#sky)" d="M0 0h208v112H0z"/>${scenes[scene].drawing}<path fill="url(#shade)" d="M0 0h208v112H0z"/></svg>`;

/**
 * The root sets no `fill="none"` here, so each path needs its own fill or it would turn black.
 * Only the second path, the shell, takes the paint.
 */
const helmet = (paint: Paint) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48"><path fill="#dfe5ee" d="M0 0h48v48H0z"/><path fill="${paints[paint]}" d="M24 8C14 8 8 15 8 24c0 5 1 9 3 12 1 2 3 3 5 3h15c3 0 5-1 6-3 2-3 3-7 3-12 0-9-6-16-16-16z"/><path fill="#fff" d="M22 8h5l2 12h-8z"/><path fill="#1b2129" d="M12 21h27c1 0 1 9-2 9H15c-3 0-4-9-3-9z"/><path fill="#fff6" d="M16 23h9l-3 5h-5z"/></svg>`;

/** `name` is that of a cover, or of a helmet's paint. */
export const pictureUrl = (kind: 'cover' | 'helmet', name: string) =>
  `/sandbox/pictures/${kind}/${name.replace(' ', '-')}.svg`;

/** The SVG at an address of `pictureUrl`. Undefined for other addresses. */
export function pictureAt(path: string): string | undefined {
  // "/sandbox/pictures/cover/Crimson-track.svg" gives the paint "Crimson" and the scene "track".
  // The kind isn't captured: whether there is a scene decides between cover and helmet. An address
  // that doesn't match leaves the paint empty, which the next check turns down.
  const [, paint = '', scene] = /^\/sandbox\/pictures\/(?:cover|helmet)\/(\w+)(?:-(\w+))?\.svg$/.exec(path) ?? [];
  // Looks at own keys only. With `in`, a name like "toString", which the pattern lets through,
  // would count as a paint.
  if (!Object.hasOwn(paints, paint)) return undefined;
  if (!scene) return helmet(paint as Paint);
  return Object.hasOwn(scenes, scene) ? cover(paint as Paint, scene as Scene) : undefined;
}
