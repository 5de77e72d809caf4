export { GameNotificationsPage, PortfolioNotifications } from './game-notifications-page';
export { PushOffer } from './push-notices';
