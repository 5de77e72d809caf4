export { PortfolioNotifications, PushNotificationsPage } from './push-notifications-page';
export { PushOffer } from './reach';
