// The frame around the pages, and what pages put into it.
export { SearchButton } from './app-bar';
export { AppFrame } from './app-frame';
export { CompetitionBadge } from './competition-badge';
export { HeaderTabs } from './header-tabs';
export { LoadingScreen } from './loading-screen';
export { AppLogo, BrandRoundMark, BrandWordmark, MakerLogo } from './logos';
export { PageLink } from './page-link';
export { HeaderRow, PageScaffold } from './page-scaffold';
export { PeriodSelectorBar } from './period-selector-bar';
export { PoweredByBadge } from './powered-by-badge';
