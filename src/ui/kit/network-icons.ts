// The icons of the social networks where the game has a page or is shared, with the same strokes as the app's other icons.
import type { IconNode } from 'lucide';

const line = (d: string): IconNode[number] => ['path', { d }];
const circle = (cx: number, cy: number, r: number): IconNode[number] => ['circle', { cx, cy, r }];

/** A face between two headphones. */
export const Discord: IconNode = [
  line('M8 5C5.5 5.5 4 6.5 4 6.5 2.5 10 2 13.5 2 17c1.5 1.5 3.5 2.3 5 2.500L8.5 17'),
  line('M16 5c2.5.5 4 1.5 4 1.5 1.5 3.5 2 7 2 10.5-1.5 1.5-3.5 2.3-5 2.500L15.5 17'),
  line('M8 5c2.5-.7 5.5-.7 8 0M6.5 16.500c3.5 1.3 7.5 1.3 11 0'),
  circle(9, 12, 1),
  circle(15, 12, 1),
];

/** A camera from the front. */
export const Instagram: IconNode = [
  ['rect', { x: '3', y: '3', width: '18', height: '18', rx: '5' }],
  circle(12, 12, 4),
  line('M17 7h.01'),
];

export const X: IconNode = [line('M4 4l11.5 16H20L8.5 4zM4 20l6.5-7M13.5 11L20 4')];

/** A head with an aerial. */
export const Reddit: IconNode = [
  ['path', { d: 'M12 8c5 0 9 2.7 9 6s-4 6-9 6-9-2.7-9-6 4-6 9-6z' }],
  line('M12 8l1-4 4 1M9 16.500c2 1 4 1 6 0M9 13h.01M15 13h.01'),
  circle(18.5, 5, 1.5),
];

export const Facebook: IconNode = [circle(12, 12, 9.5), line('M15.5 7.500H14a2 2 0 0 0-2 2v12M9 13h6')];

/** A receiver in a speech bubble. */
export const WhatsApp: IconNode = [
  line('M3 21l1.4-4.6a9 9 0 1 1 3.4 3.3z'),
  line('M9 8.5c-.8 3 3.4 7.2 6.5 6.5l.5-1.7-2-1-1 .8a5 5 0 0 1-2.1-2.1l.8-1-1-2z'),
];
