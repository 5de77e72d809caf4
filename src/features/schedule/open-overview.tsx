// `showGamePeriodOverviewModal(period)` tells over any page when the sessions of a game period start and where they are held;
// without a period, or for the whole season, it begins with the calendar. `OverviewButton` is what users tap for it.

import { useText } from '../../l10n';
import type { GamePeriod } from '../../models/game-period';
import { KitButton } from '../../ui/kit/kit-button';
import { showAppModal } from '../../ui/kit/overlays';
import { part } from '../../ui/kit/part';

/** A day is found by its weekend. */
export type AboutPeriod = Pick<GamePeriod, 'id' | 'parentId'>;

const GamePeriodOverviewModal = part(async () => (await import('./overview-modal')).GamePeriodOverviewModal);

/** The matches or sessions of a game period, those that have begun apart from those to come. */
export const PeriodFixtures = part(async () => (await import('./period-fixtures')).PeriodFixtures);

export const showGamePeriodOverviewModal = (period?: AboutPeriod) =>
  showAppModal(() => <GamePeriodOverviewModal period={period} />, { name: 'GamePeriodOverviewModal' });

/** It waits for the period of its page. */
export function OverviewButton({ period, isCompact }: { period: AboutPeriod | undefined; isCompact?: boolean }) {
  const t = useText();
  return (
    <KitButton
      variant="muted"
      icon="overview"
      {...(isCompact ? { 'aria-label': t('overview'), square: 30, iconSize: 20 } : { label: t('overview') })}
      enabled={period !== undefined}
      onPress={() => void showGamePeriodOverviewModal(period)}
    />
  );
}
