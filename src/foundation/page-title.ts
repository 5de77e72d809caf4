// `usePageTitle('Portfolio')` names the page in the browser's tab and its list of visited places.
import { useEffect } from 'react';
import { appSettings } from './app-settings';
import { useCompetitionScope } from './scope';

/** "Portfolio | MS 2026 | the app"; without the season while it isn't known. */
export const composeTitle = (...parts: (string | undefined)[]) => parts.filter(Boolean).join(' | ');

export function usePageTitle(title: string) {
  const season = useCompetitionScope(({ competition, season }) =>
    competition && season ? `${competition.shortName} ${season.name}` : undefined,
  );
  useEffect(() => {
    document.title = composeTitle(title, season, appSettings.get('name', 'text'));
  }, [title, season]);
}
