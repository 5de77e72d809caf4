export { PushOffer } from './push-notices';
export { PortfolioNotifications, PushNotificationsPage } from './push-notifications-page';
