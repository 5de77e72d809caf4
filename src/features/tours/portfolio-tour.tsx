/*
 * Puts the portfolio's tour together: it pairs translated titles and texts with the pictures, and
 * hands them to `TourPager` as an ordered list of pages. It holds no state of its own.
 */
import { useText } from '../../l10n';
import { Alerts, FollowedPlayers, StarredPlayer, Swap, Thresholds } from './portfolio-pictures';
import { TourPager, type TourProps } from './tour-pager';

/**
 * The props are spread first, so the `label` and `pages` given here win over any of the same name.
 */
export function PortfolioTour(props: TourProps) {
  const t = useText();
  return (
    <TourPager
      {...props}
      label={t('portfolio')}
      pages={[
        {
          id: 'main',
          title: t('getStartedWithPortfolio'),
          text: t('portfolioTourAutoAdded'),
          picture: <FollowedPlayers />,
        },
        { id: 'notifications', title: t('notifications'), text: t('portfolioTourNotifications'), picture: <Alerts /> },
        { id: 'quick-swap', title: t('quickSwap'), text: t('quickSwapTourDescription'), picture: <Swap /> },
        { id: 'plovane', title: t('setPlovaneThresholds'), text: t('plovaneTourDescription'), picture: <Thresholds /> },
        { id: 'star', title: t('starAPlayer'), text: t('starPlayerTourDescription'), picture: <StarredPlayer /> },
      ]}
    />
  );
}
