export { PushNotificationsPage } from './push-notifications-page';
