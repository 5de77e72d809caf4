// `Icon` draws an icon of `VelmoraIcons` by name. Only that set and `laterIcons` take icons from the library.
import * as I from 'lucide';
import { createElement, useEffect, useReducer } from 'react';
import styles from './icon.module.css';
import type { laterIcons } from './later-icons';

const firstIcons = {
  back: I.ArrowLeft,
  check: I.Check,
  chevronDown: I.ChevronDown,
  chevronRight: I.ChevronRight,
  close: I.X,
  community: I.MessagesSquare,
  contest: I.Medal,
  createGame: I.CirclePlus,
  creator: I.UserCheck,
  empty: I.SearchX,
  enterCode: I.Keyboard,
  entrants: I.Users,
  featured: I.Award,
  filter: I.SlidersHorizontal,
  formats: I.Shapes,
  gameplay: I.Gauge,
  gridLayout: I.LayoutGrid,
  info: I.Info,
  leaderboards: I.Podium,
  language: I.Languages,
  league: I.Trophy,
  lineups: I.ClipboardList,
  listLayout: I.List,
  lobby: I.House,
  lock: I.Lock,
  logout: I.LogOut,
  menu: I.Menu,
  more: I.Ellipsis,
  myGames: I.Gamepad2,
  options: I.EllipsisVertical,
  picks: I.ListChecks,
  portfolio: I.Star,
  predictions: I.Target,
  prize: I.Gift,
  rank: I.ListOrdered,
  scrollToTop: I.ArrowUp,
  search: I.Search,
  selected: I.CircleCheck,
  settings: I.Settings,
  sortAscending: I.ArrowUpNarrowWide,
  sortDescending: I.ArrowDownWideNarrow,
  startTime: I.CalendarClock,
  teams: I.Shield,
  toggleOff: I.ToggleLeft,
  toggleOn: I.ToggleRight,
  transactions: I.ReceiptText,
  trending: I.TrendingUp,
  upcoming: I.Clock,
  verified: I.BadgeCheck,
  wallet: I.Wallet,
  warning: I.TriangleAlert,
  website: I.ExternalLink,
  winnings: I.Banknote,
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
