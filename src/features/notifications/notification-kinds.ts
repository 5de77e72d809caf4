// The kinds of messages that the game sends, as the page lists them.
import type { AppTextKey } from '../../l10n';
import type { IconName } from '../../ui/kit/icon';

export interface NotificationKind {
  /** The back end's name of the kind, and of the permission for it. */
  type: string;
  icon: IconName;
  title: AppTextKey;
  about: AppTextKey;
  /** Only for users who have paid for it. */
  needsPermission?: boolean;
  hasThresholds?: boolean;
  hasDailyLimit?: boolean;
}

export interface NotificationGroup {
  heading?: AppTextKey;
  kinds: readonly NotificationKind[];
}

export const portfolioKinds: readonly NotificationKind[] = [
  {
    type: 'sentiment',
    icon: 'gauge',
    title: 'plovaneMessages', // the game's word for sentiment: how likely a player's price is to change
    about: 'plovaneMessagesAbout',
    needsPermission: true,
    hasThresholds: true,
    hasDailyLimit: true,
  },
  {
    type: 'price_change',
    icon: 'value',
    title: 'priceMessages',
    about: 'priceMessagesAbout',
    hasDailyLimit: true,
  },
];

export const notificationGroups: NotificationGroup[] = [
  { heading: 'portfolioTeamsOnly', kinds: portfolioKinds },
  {
    heading: 'gameplay',
    kinds: [
      { type: 'streaks_reminder', icon: 'streak', title: 'streakMessages', about: 'streakMessagesAbout' },
      { type: 'player_booster_downgrade', icon: 'swap', title: 'turboMessages', about: 'turboMessagesAbout' },
      { type: 'pick_team_reminder', icon: 'alarm', title: 'deadlineMessages', about: 'deadlineMessagesAbout' },
      { type: 'results', icon: 'results', title: 'resultMessages', about: 'resultMessagesAbout' },
    ],
  },
];
