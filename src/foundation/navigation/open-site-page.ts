import { openLink } from '../../ui/kit/open-link';
import { appSettings } from '../app-settings';

/** Opens a page of the game's web site beside the app. */
export const openSitePage = (path: string) =>
  openLink(`${appSettings.get('website', 'text', '')}/${path}`, { inAppBrowser: true });
