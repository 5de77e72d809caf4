// The menu of the lists of games: their layout, their legend, and help on the web site.
import { openSitePage } from '../../foundation/navigation/open-site-page';
import { useCompetition } from '../../foundation/season/scope';
import { loadLaterTexts, useText } from '../../l10n';
import { Icon, type IconName } from '../../ui/kit/icon';
import type { KitMenuEntry } from '../../ui/kit/kit-menu';
import { lazyComponent } from '../../ui/kit/lazy-component';
import { showAppModal } from '../../ui/kit/overlays';
import { OptionsButton } from '../../ui/shell/options-button';
import { otherLayout, saveGamesLayout, useGamesLayout } from './games-layout';
import styles from './games-menu.module.css';

/**
 * Loads the legend's code and the later texts side by side and waits for both, so that the legend
 * doesn't render before its texts are there. Only the module is taken from the results.
 */
const GamesLegend = lazyComponent(async () => {
  const [{ GamesLegend }] = await Promise.all([import('./games-legend'), loadLaterTexts()]);
  return GamesLegend;
});

/**
 * Each key is the value of a menu entry and the key of its text. The value is the name of its
 * icon.
 */
const aboutPages = { lobby: 'lobby', howToPlay: 'help', gameRules: 'gameRules' } as const;
const typePages = { leagues: 'league', contests: 'contest' } as const;

type SitePage = keyof typeof aboutPages | keyof typeof typePages;

export function GamesMenuButton() {
  const t = useText();
  const competition = useCompetition();
  const layout = useGamesLayout();
  const isGrid = layout === 'grid';
  // Entries come in the order of the keys in `pages`. For `leagues` this gives the value
  // 'leagues', the text `t('leagues')` and the icon 'league'. The cast is needed because
  // `Object.keys` is typed as returning plain strings.
  const linksTo = (pages: Partial<Record<SitePage, IconName>>) =>
    (Object.keys(pages) as SitePage[]).map((page) => ({
      value: page,
      label: t(page),
      icon: pages[page],
      trailingIcon: 'website' as const,
    }));
  // Entries with only a `heading` divide the menu. The layout entry names the layout in use, not
  // the one that a tap leads to.
  const entries: KitMenuEntry<SitePage | 'layout' | 'legend'>[] = [
    { heading: t('settings') },
    {
      value: 'layout',
      label: t(isGrid ? 'gridLayout' : 'listLayout'),
      detail: t(isGrid ? 'gridLayoutHint' : 'listLayoutHint'),
      icon: isGrid ? 'gridLayout' : 'listLayout',
      trailing: <Icon name={isGrid ? 'toggleOn' : 'toggleOff'} size={24} className={isGrid ? styles.on : undefined} />,
    },
    { heading: t('help') },
    { value: 'legend', label: t('legend'), detail: t('legendHint'), icon: 'info' },
    { heading: t('about') },
    ...linksTo(aboutPages),
    { heading: t('gameTypesAndFormats') },
    ...linksTo(typePages),
  ];
  // The layout and the legend return early, so below them TypeScript knows that `option` is a page
  // of the site. `void` drops the results of the calls.
  const choose = (option: SitePage | 'layout' | 'legend') => {
    if (option === 'layout') return void saveGamesLayout(otherLayout(layout));
    if (option === 'legend') return void showAppModal(() => <GamesLegend />, { name: 'LobbyLegendModal' });
    // Lists only pages whose path differs from their key. The rules get the competition's uuid as
    // a second part. While there is no competition, `filter(Boolean)` drops that part, which
    // leaves 'game-rules' without a slash at the end.
    const paths: Partial<Record<SitePage, string>> = {
      howToPlay: 'how-to-play',
      gameRules: ['game-rules', competition?.uuid].filter(Boolean).join('/'),
    };
    // `leagues` has no entry in `paths`, so it opens 'leagues'.
    openSitePage(paths[option] ?? option);
  };
  return <OptionsButton entries={entries} onSelected={choose} />;
}
