// The settings that are built into the app, for everything on the page.
import type { LanguageSettings } from '../l10n';
import { loadSettings } from '../shared/environment';

export const appSettings = loadSettings();
export const languageSettings = appSettings.get('l10n', 'map') as LanguageSettings;
