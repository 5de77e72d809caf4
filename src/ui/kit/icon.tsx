// `Icon` draws an icon of `VelmoraIcons` by name. Only that set and `laterIcons` take icons from the library.
// The numbers are code points of an icon font that the app doesn't load: some data, such as the links to social networks, names an icon by
// its number.
import * as I from 'lucide';
import { createElement, useEffect, useReducer } from 'react';
import styles from './icon.module.css';
import type { laterIcons } from './later-icons';

const firstIcons = {
  back: I.ArrowLeft, // E00B, E012
  check: I.Check, // E01F
  chevronDown: I.ChevronDown, // E00D, E00E, E041, E0C4
  chevronRight: I.ChevronRight, // E010, E013, E026, E0A5
  close: I.X, // E027
  community: I.MessagesSquare, // E155
  contest: I.Medal, // E02D
  createGame: I.CirclePlus, // E031, E032
  creator: I.UserCheck, // E26F
  empty: I.SearchX, // E071, E11F
  enterCode: I.Keyboard, // E038
  entrants: I.Users, // E0AC
  featured: I.Award, // E100
  filter: I.SlidersHorizontal, // E048
  formats: I.Shapes, // E00A
  gameplay: I.Gauge, // E065, E066
  gridLayout: I.LayoutGrid, // E125
  info: I.Info, // E063
  leaderboards: I.Podium, // E068, E069
  language: I.Languages,
  league: I.Trophy, // E06B
  lineups: I.ClipboardList, // E06D to E070
  listLayout: I.List, // E105
  lobby: I.House, // E057, E058
  lock: I.Lock, // E07B, E07C, E2D3
  logout: I.LogOut, // E081
  menu: I.Menu,
  more: I.Ellipsis, // E095
  myGames: I.Gamepad2, // E02F, E030
  options: I.EllipsisVertical, // E096
  picks: I.ListChecks, // E0B3 to E0B5
  portfolio: I.Star, // E0FD, E0FE
  predictions: I.Target, // E0BC to E0BE
  prize: I.Gift, // E1D5
  rank: I.ListOrdered, // E127
  scrollToTop: I.ArrowUp, // E014
  search: I.Search,
  selected: I.CircleCheck, // E024
  settings: I.Settings, // E0D0, E0D1
  sortAscending: I.ArrowUpNarrowWide, // E0DD
  sortDescending: I.ArrowDownWideNarrow, // E0DC
  startTime: I.CalendarClock, // E0CB
  teams: I.Shield, // E0D4, E109 to E10B
  toggleOff: I.ToggleLeft, // E10F
  toggleOn: I.ToggleRight,
  transactions: I.ReceiptText, // E0C6, E0C7
  trending: I.TrendingUp, // E236
  upcoming: I.Clock, // E07D
  verified: I.BadgeCheck, // E0A8, E0A9
  wallet: I.Wallet,
  warning: I.TriangleAlert,
  website: I.ExternalLink, // E0A5 beside what leaves the app
  winnings: I.Banknote, // E0BB
} satisfies Record<string, I.IconNode>;

/** Also contains `laterIcons` once they are loaded. */
export const VelmoraIcons: typeof firstIcons & Partial<typeof laterIcons> = firstIcons;

export async function loadLaterIcons(): Promise<void> {
  Object.assign(VelmoraIcons, (await import('./later-icons')).laterIcons);
}

export type IconName = keyof typeof VelmoraIcons;

type IconProps = {
  name: IconName;
  /** Side in pixels; 1.25em by default. */
  size?: number;
  /** Lightly filled, for the current menu entry or a star that is set. */
  active?: boolean;
  /** For screen readers; left out if a text beside the icon says the same. */
  label?: string;
  className?: string;
};

/** All icons have the same strokes, on a square of 24. */
const strokeAttributes = {
  fill: 'none',
  stroke: 'currentColor',
  strokeWidth: 2,
  strokeLinecap: 'round',
  strokeLinejoin: 'round',
};

export function Icon(props: IconProps) {
  const shapes = VelmoraIcons[props.name];
  return shapes ? draw(shapes, props) : <LoadingIcon {...props} />;
}

/** Empty, but of the same size, until `laterIcons` are loaded. */
function LoadingIcon(props: IconProps) {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => void loadLaterIcons().then(redraw, () => undefined), []);
  return draw(VelmoraIcons[props.name] ?? [], props);
}

function draw(shapes: I.IconNode, { size, active, label, className }: Omit<IconProps, 'name'>) {
  const attributes = {
    ...strokeAttributes,
    viewBox: '0 0 24 24',
    width: size ?? '1.25em',
    height: size ?? '1.25em',
    className: className ? `${styles.icon} ${className}` : styles.icon,
    'data-active': active || undefined,
    role: label ? 'img' : undefined,
    'aria-label': label,
    'aria-hidden': label ? undefined : true,
  };
  const parts = active ? shapes : mergePaths(shapes); // merged parts would lose the darker fill where they overlap
  return createElement('svg', attributes, ...parts.map(([tag, partAttributes]) => createElement(tag, partAttributes)));
}

const mergedPaths = new WeakMap<I.IconNode, I.IconNode>();

/** Makes one path of an icon: a page has hundreds, and the browser styles, lays out and paints each part on its own. */
function mergePaths(shapes: I.IconNode): I.IconNode {
  const cached = mergedPaths.get(shapes);
  if (cached) return cached;
  const filledShapes = shapes.filter(([, { fill }]) => fill);
  const d = shapes.map((shape) => (filledShapes.includes(shape) ? '' : outlineOf(shape))).join('');
  const merged: I.IconNode = [['path', { d }], ...filledShapes];
  mergedPaths.set(shapes, merged);
  return merged;
}

function outlineOf([tag, attributes]: I.IconNode[number]): string {
  if (tag === 'path') return `M0 0${attributes.d}`; // a relative start would count from the end of the last path
  const numberOf = (name: string) => Number(attributes[name]);
  if (tag === 'line') return `M${numberOf('x1')} ${numberOf('y1')}L${numberOf('x2')} ${numberOf('y2')}`;
  const isRound = tag === 'circle';
  const r = numberOf(isRound ? 'r' : 'rx');
  const [x, y, width, height] = isRound
    ? [numberOf('cx') - r, numberOf('cy') - r, 2 * r, 2 * r]
    : [numberOf('x'), numberOf('y'), numberOf('width'), numberOf('height')];
  const corner = (right: number, down: number) => `a${r} ${r} 0 0 1 ${right} ${down}`;
  const [edgeWidth, edgeHeight] = [width - 2 * r, height - 2 * r];
  return `M${x + r} ${y}h${edgeWidth}${corner(r, r)}v${edgeHeight}${corner(-r, r)}h${-edgeWidth}${corner(-r, -r)}v${-edgeHeight}${corner(r, -r)}z`;
}
