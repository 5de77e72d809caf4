export { PortfolioNotifications, PushNotificationsPage } from './push-notifications-page';
