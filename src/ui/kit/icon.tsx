// `Icon` draws a picture of the app's set by name; `VelmoraIcons` is that set, the only place that names library icons.
// The numbers are the set's code points: some data (the links to the networks, for one) name an icon by its number.
import * as I from 'lucide';
import { createElement } from 'react';
import styles from './icon.module.css';
import * as Network from './network-icons';

export const VelmoraIcons = {
  account: I.CircleUserRound,
  add: I.Plus, // E005, E14C
  alarm: I.AlarmClock, // E03B
  autofill: I.WandSparkles, // E17D
  averagePoints: I.ChartNoAxesColumn, // E0B7
  back: I.ArrowLeft, // E00B, E012
  boosters: I.Zap, // E01A
  brokenImage: I.ImageOff, // E03A
  budget: I.PiggyBank, // E0C9
  bullet: I.Dot, // E0C5 in lists
  camera: I.Camera,
  cancelled: I.Ban, // E018
  check: I.Check, // E01F
  checkboxOff: I.Square, // E021
  checkboxOn: I.SquareCheck, // E022
  chevronDown: I.ChevronDown, // E00D, E00E, E041, E0C4
  chevronRight: I.ChevronRight, // E010, E013, E026, E0A5
  chevronUp: I.ChevronUp, // E011, E0C5
  clear: I.Eraser, // E216
  close: I.X, // E027
  closeAccount: I.UserX, // E01E
  community: I.MessagesSquare, // E155
  contest: I.Medal, // E02D
  copy: I.Copy, // E02B
  createGame: I.CirclePlus, // E031, E032
  creator: I.UserCheck, // E26F
  delete: I.Trash2, // E033
  device: I.Monitor, // E164
  discord: Network.Discord, // E0D5
  dynamicPricing: I.ChartLine, // E0BF
  edit: I.Pencil, // E036
  email: I.Mail, // E023, E08C
  empty: I.SearchX, // E071, E11F
  enterCode: I.Keyboard, // E038
  entrants: I.Users, // E0AC
  entryFee: I.Ticket, // E039
  facebook: Network.Facebook, // E0D6
  featured: I.Award, // E100
  filter: I.SlidersHorizontal, // E048
  flag: I.Flag, // E0D3
  formats: I.Shapes, // E00A
  gameplay: I.Gauge, // E065, E066
  gameRules: I.ScrollText, // E034, E24A
  gauge: I.Activity, // E102, E27A
  gridLayout: I.LayoutGrid, // E125
  help: I.CircleQuestionMark, // E05B
  howToPlay: I.GraduationCap, // E19D
  image: I.Image, // E0B2
  info: I.Info, // E063
  leaderboards: I.Podium, // E068, E069
  instagram: Network.Instagram, // E0D7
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
  noEvents: I.CalendarX, // E10C
  notifications: I.Bell, // E207
  options: I.EllipsisVertical, // E096
  overall: I.Infinity, // E0C1
  overview: I.Eye, // E122
  password: I.KeyRound, // E0A7
  phone: I.Smartphone, // E27F
  pickPlayer: I.UserPlus, // E104
  picked: I.ChartPie, // E108
  picks: I.ListChecks, // E0B3 to E0B5
  points: I.Hash, // E0B8, E0BA, E101
  portfolio: I.Star, // E0FD, E0FE
  predictions: I.Target, // E0BC to E0BE
  price: I.CircleDollarSign, // E016, E04A
  prize: I.Gift, // E1D5
  rank: I.ListOrdered, // E127
  reddit: Network.Reddit, // E0D8
  redo: I.Redo2, // E0C8
  remove: I.Minus,
  results: I.ClipboardCheck, // E113
  scrollToTop: I.ArrowUp, // E014
  search: I.Search,
  season: I.CalendarRange, // E01D
  selected: I.CircleCheck, // E024
  settings: I.Settings, // E0D0, E0D1
  share: I.Share2, // E0D2
  slate: I.CalendarDays, // E233
  sortAscending: I.ArrowUpNarrowWide, // E0DD
  sortDescending: I.ArrowDownWideNarrow, // E0DC
  startTime: I.CalendarClock, // E0CB
  streak: I.Flame, // E076, E27B
  support: I.LifeBuoy, // E05C
  suspend: I.CirclePause, // E03E
  swap: I.ArrowLeftRight, // E029, E287
  teams: I.Shield, // E0D4, E109 to E10B
  topPoints: I.ChevronsUp, // E0B6, E0B9
  transactions: I.ReceiptText, // E0C6, E0C7
  trending: I.TrendingUp, // E236
  undo: I.Undo2, // E11B
  undoAll: I.History, // E11C
  upcoming: I.Clock, // E07D
  upload: I.Upload, // E028
  value: I.Coins, // E075, E107
  verified: I.BadgeCheck, // E0A8, E0A9
  wallet: I.Wallet,
  warning: I.TriangleAlert,
  website: I.ExternalLink, // E0A5 beside what leaves the app
  whatsApp: Network.WhatsApp, // E0DB
  wildcard: I.Sparkles, // E124
  winnings: I.Banknote, // E0BB
  xNetwork: Network.X, // E278
} satisfies Record<string, I.IconNode>;

export type IconName = keyof typeof VelmoraIcons;

export type IconProps = {
  name: IconName;
  /** Side in pixels; the size of the text around it when left out. */
  size?: number;
  /** The lit form: a chosen menu entry, a star that is set. */
  active?: boolean;
  /** Only for an icon that stands alone and means something; beside words it stays silent. */
  label?: string;
  className?: string;
};

/** All of the set are drawn with one pen, on a square of 24. */
const pen = { fill: 'none', stroke: 'currentColor', strokeWidth: 2, strokeLinecap: 'round', strokeLinejoin: 'round' };

export function Icon({ name, size, active, label, className }: IconProps) {
  const shapes = VelmoraIcons[name].map(([shape, attributes]) => createElement(shape, attributes));
  const attributes = {
    ...pen,
    viewBox: '0 0 24 24',
    width: size ?? '1.25em',
    height: size ?? '1.25em',
    className: className ? `${styles.icon} ${className}` : styles.icon,
    'data-active': active || undefined,
    role: label ? 'img' : undefined,
    'aria-label': label,
    'aria-hidden': label ? undefined : true,
  };
  return createElement('svg', attributes, ...shapes);
}
