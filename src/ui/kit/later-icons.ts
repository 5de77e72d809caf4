// The icons that neither the frame, the sign-in page nor the lobby shows at first. They are loaded a moment later.
import * as I from 'lucide';
import * as Network from './network-icons';

export const laterIcons = {
  account: I.CircleUserRound,
  add: I.Plus, // E005, E14C
  alarm: I.AlarmClock, // E03B
  autofill: I.WandSparkles, // E17D
  averagePoints: I.ChartNoAxesColumn, // E0B7
  boosters: I.Zap, // E01A
  brokenImage: I.ImageOff, // E03A
  budget: I.PiggyBank, // E0C9
  bullet: I.Dot, // E0C5 in lists
  camera: I.Camera,
  cancelled: I.Ban, // E018
  checkboxOff: I.Square, // E021
  checkboxOn: I.SquareCheck, // E022
  chevronUp: I.ChevronUp, // E011, E0C5
  clear: I.Eraser, // E216
  closeAccount: I.UserX, // E01E
  copy: I.Copy, // E02B
  delete: I.Trash2, // E033
  device: I.Monitor, // E164
  discord: Network.Discord, // E0D5
  dynamicPricing: I.ChartLine, // E0BF
  edit: I.Pencil, // E036
  email: I.Mail, // E023, E08C
  entryFee: I.Ticket, // E039
  facebook: Network.Facebook, // E0D6
  flag: I.Flag, // E0D3
  gameRules: I.ScrollText, // E034, E24A
  gauge: I.Activity, // E102, E27A
  help: I.CircleQuestionMark, // E05B
  howToPlay: I.GraduationCap, // E19D
  image: I.Image, // E0B2
  instagram: Network.Instagram, // E0D7
  noEvents: I.CalendarX, // E10C
  notifications: I.Bell, // E207
  overall: I.Infinity, // E0C1
  overview: I.Eye, // E122
  password: I.KeyRound, // E0A7
  phone: I.Smartphone, // E27F
  pickPlayer: I.UserPlus, // E104
  picked: I.ChartPie, // E108
  points: I.Hash, // E0B8, E0BA, E101
  price: I.CircleDollarSign, // E016, E04A
  reddit: Network.Reddit, // E0D8
  redo: I.Redo2, // E0C8
  remove: I.Minus,
  results: I.ClipboardCheck, // E113
  season: I.CalendarRange, // E01D
  share: I.Share2, // E0D2
  slate: I.CalendarDays, // E233
  streak: I.Flame, // E076, E27B
  support: I.LifeBuoy, // E05C
  suspend: I.CirclePause, // E03E
  swap: I.ArrowLeftRight, // E029, E287
  topPoints: I.ChevronsUp, // E0B6, E0B9
  undo: I.Undo2, // E11B
  undoAll: I.History, // E11C
  upload: I.Upload, // E028
  value: I.Coins, // E075, E107
  whatsApp: Network.WhatsApp, // E0DB
  wildcard: I.Sparkles, // E124
  xNetwork: Network.X, // E278
} satisfies Record<string, I.IconNode>;
