// `usePageTitle('Portfolio')` sets the page's title in the browser's tab and history.
import { useEffect } from 'react';
import { appSettings } from '../app-settings';
import { useCompetitionScope } from '../season/scope';

/** Joins the parts that are known: "Portfolio | MS 2026 | the app". */
export const composeTitle = (...parts: (string | undefined)[]) => parts.filter(Boolean).join(' | ');

export function usePageTitle(title: string) {
  const season = useCompetitionScope(({ competition, season }) =>
    competition && season ? `${competition.shortName} ${season.name}` : undefined,
  );
  useEffect(() => {
    document.title = composeTitle(title, season, appSettings.get('name', 'text'));
  }, [title, season]);
}
