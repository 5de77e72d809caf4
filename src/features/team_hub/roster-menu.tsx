// `RosterMenu` is the options button of pages about teams. It leads to the legend, and to help on the game's web site.

import { openSitePage } from '../../foundation/navigation/open-site-page';
import { useRosterPeriod } from '../../foundation/navigation/roster-period';
import { useCompetition } from '../../foundation/season/scope';
import { gameKindLabel, useFormat, useText } from '../../l10n';
import type { IconName } from '../../ui/kit/icon';
import type { KitMenuEntry } from '../../ui/kit/kit-menu';
import { lazyComponent } from '../../ui/kit/lazy-component';
import { showAppModal } from '../../ui/kit/overlays';
import { OptionsButton } from '../../ui/shell/options-button';
import { showGamePeriodOverviewModal } from '../schedule';

/**
 * The import sits inside the function, so the legend's module isn't fetched together with the
 * menu.
 */
const TeamLegend = lazyComponent(async () => (await import('./team-legend')).TeamLegend);

/** The web site's pages about teams or lineups. */
const helpPages = (competitionUuid: string, type: 'team' | 'lineup') => ({
  howToPlay: `how-to-play/${type}s`,
  boostersGuide: 'booster-chips',
  pointsScoring: `points-scoring/${competitionUuid}/${type}s`,
  gameRules: `game-rules/${competitionUuid}`,
});

/**
 * Derived from the keys of `helpPages`, so a page added there must also get an icon below, or the
 * code doesn't compile.
 */
type HelpPage = keyof ReturnType<typeof helpPages>;

/**
 * Builds the path from the page's key: `pointsScoring` for lineups of the competition `abc` opens
 * `points-scoring/abc/lineups`. `boostersGuide` is the same for both types and all competitions.
 */
export const openHelpPage = (page: HelpPage, competitionUuid: string, type: 'team' | 'lineup') =>
  openSitePage(helpPages(competitionUuid, type)[page]);

/**
 * The menu is built from these keys, so their order here is the order of the help entries.
 */
const icons: Record<HelpPage, IconName> = {
  howToPlay: 'help',
  boostersGuide: 'howToPlay',
  pointsScoring: 'points',
  gameRules: 'gameRules',
};

/** `hasOverview` is for pages without a button for the overview. */
export function RosterMenu({ type, hasOverview }: { type: 'team' | 'lineup'; hasOverview?: boolean }) {
  const t = useText();
  const { formatNoun } = useFormat();
  const competition = useCompetition();
  const { period } = useRosterPeriod();
  // Entries with a `heading` carry no `value`, so they can't reach `choose`. The help pages are
  // listed from the start but stay disabled until the competition is there, since two of their
  // paths contain its uuid.
  const entries: KitMenuEntry<HelpPage | 'legend' | 'overview'>[] = [
    ...(hasOverview ? [{ value: 'overview', label: t('overview'), icon: 'overview' } as const] : []),
    { heading: t('help') },
    {
      value: 'legend',
      label: t('legend'),
      detail: t('rosterLegendHint', { item: formatNoun(gameKindLabel(t, type)) }),
      icon: 'info',
    },
    { heading: t('aboutItems', { items: t(`${type}s`) }) },
    ...(Object.keys(icons) as HelpPage[]).map((page) => ({
      value: page,
      label: t(page),
      detail: page === 'boostersGuide' ? t('boostersGuideHint') : undefined,
      icon: icons[page],
      trailingIcon: 'website' as const,
      enabled: competition !== undefined,
    })),
  ];
  // The order matters to the types: once `overview` and `legend` have returned, `entry` can only
  // be a `HelpPage`. `void` drops the results of the modal calls. The check of `competition`
  // matches the `enabled` flag and gives `openHelpPage` a uuid that is defined.
  const choose = (entry: HelpPage | 'legend' | 'overview') => {
    if (entry === 'overview') return void showGamePeriodOverviewModal(period);
    if (entry === 'legend') return void showAppModal(() => <TeamLegend type={type} />, { name: 'RostersLegendModal' });
    if (competition) openHelpPage(entry, competition.uuid, type);
  };
  return <OptionsButton entries={entries} onSelected={choose} />;
}
