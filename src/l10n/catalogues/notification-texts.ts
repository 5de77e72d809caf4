// English texts of the settings of push messages.
export const notificationTexts = {
  pushMessagesOf: 'Choose what {competition} notifies you about, on all your devices.',

  portfolioTeamsOnly: 'Portfolio (Teams Only)',
  plovaneMessages: 'Plovane®',
  plovaneMessagesAbout: 'Get notified when the players in your Portfolio are approaching a price change.',
  priceMessages: 'Price changes',
  priceMessagesAbout: 'Get notified when the players in your Portfolio change in price.',
  streakMessages: 'Upcoming streaks',
  streakMessagesAbout: 'Receive alerts about players with upcoming streaks.',
  turboMessages: 'Turbo Player change',
  turboMessagesAbout: 'Know when your Turbo Player chip has been reassigned.',
  deadlineMessages: 'Deadline reminders',
  deadlineMessagesAbout: 'Get reminders to finalise your teams, lineups, picks or predictions before deadlines.',
  resultMessages: 'Results',
  resultMessagesAbout: 'Get notified when raceweek or slate results are available.',
  goPremium: 'Go Premium',

  thresholdNumber: 'Threshold {number}',
  thresholdOff: 'Off',
  firstThresholdAbout:
    'Receive Plovane notifications for players in your Portfolio when their sentiment reaches this percentage.',
  furtherThresholdAbout:
    'Set an additional Plovane threshold for players in your Portfolio. Note: no notifications are sent when threshold is set to 0%.',
  dailyLimit: 'Daily Limit',
  dailyLimitAbout: 'Set the maximum number of Plovane® notifications you would like to receive per day.',
  unlimited: 'Unlimited',

  // Why messages don't arrive
  allowPush: 'Allow',
  pushNotAllowedYet: 'Push notifications are off on this device.',
  pushRefused:
    'This device doesn’t allow our push notifications. Allow them for this app in the settings of your browser or phone.',
  gameSilenced: 'You have switched off all push notifications of this game in your account.',
  deviceSilenced: 'You have switched off push notifications for this device in your account.',
  pushUnavailable: 'This browser can’t receive push notifications.',
  pushOnIPhone: 'On an iPhone, add the app to your Home Screen and open it from there.',
} as const;
