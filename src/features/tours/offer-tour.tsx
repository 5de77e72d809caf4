// Opens the tour of a page at the first visit: `usePortfolioTour()`, `useTeamsTour(canOpen)`. If the user is busy when it could
// open, the tour waits for the next visit.
import { useEffect } from 'react';
import { useCompetition, useSeason } from '../../foundation/season/scope';
import { isModalUnseen, markModalSeen, showModalOnce } from '../../foundation/settings';
import { useText } from '../../l10n';
import { BarButton } from '../../ui/kit/bar-button';
import { type LazyComponent, lazyComponent } from '../../ui/kit/lazy-component';
import { showAppModal, useIsOnTop } from '../../ui/kit/overlays';
import type { TourProps } from './tour-pager';

const PortfolioTour = lazyComponent(async () => (await import('./portfolio-tour')).PortfolioTour);
const TeamsTour = lazyComponent(async () => (await import('./teams-tour')).TeamsTour);

/** So that the user can look at the page first. */
const TEAMS_WAIT_MS = 2000;

const isTyping = () => document.activeElement?.matches('input, textarea, select, [contenteditable]');

interface Offer {
  /** The name under which the tour is stored as seen. */
  name: string;
  Tour: LazyComponent<TourProps>;
  label: string;
  /** Whether nothing covers the page. */
  isOnTop: () => boolean;
  waitMs?: number;
  canOpen?: () => boolean;
}

/** Returns a function that cancels the offer. */
function offerTour({ name, Tour, label, isOnTop, waitMs = 0, canOpen = () => true }: Offer): () => void {
  let isCancelled = false;
  const offer = async () => {
    if (!(await isModalUnseen(name))) return;
    const isLoaded = await Tour.preload().then(
      () => true,
      () => false,
    );
    if (!isLoaded || isCancelled || !isOnTop() || isTyping() || !canOpen()) return;
    await showModalOnce<boolean>(name, (close) => <Tour name={name} onFinish={() => close(true)} />, { label });
  };
  const timer = setTimeout(() => void offer(), waitMs);
  return () => {
    isCancelled = true;
    clearTimeout(timer);
  };
}

const PORTFOLIO = 'portfolio_get_started';

export function usePortfolioTour() {
  const label = useText()('getStartedWithPortfolio');
  const isSeasonKnown = useSeason() !== undefined;
  const isOnTop = useIsOnTop();
  useEffect(() => {
    if (isSeasonKnown) return offerTour({ name: PORTFOLIO, Tour: PortfolioTour, label, isOnTop });
  }, [isSeasonKnown, label, isOnTop]);
}

/** Opens the tour of the portfolio. */
export function GetStartedTourButton() {
  const label = useText()('getStartedWithPortfolio');
  const open = async () => {
    await showAppModal((close) => <PortfolioTour name={PORTFOLIO} onFinish={close} />, { name: PORTFOLIO, label });
    await markModalSeen(PORTFOLIO);
  };
  return <BarButton icon="howToPlay" aria-label={label} onPress={() => void open()} />;
}

/** Once in each competition. `canOpen` is called when the tour could open, and must be a stable function. */
export function useTeamsTour(canOpen: () => boolean) {
  const label = useText()('learnTheBasics');
  const competitionUuid = useCompetition()?.uuid;
  const isOnTop = useIsOnTop();
  useEffect(() => {
    if (!competitionUuid) return;
    const name = `teams_get_started_${competitionUuid}`;
    return offerTour({ name, Tour: TeamsTour, label, isOnTop, waitMs: TEAMS_WAIT_MS, canOpen });
  }, [competitionUuid, label, isOnTop, canOpen]);
}
