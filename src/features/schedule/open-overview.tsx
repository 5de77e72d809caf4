// `showGamePeriodOverviewModal(period)` opens a panel about a game period: its circuit, its schedule and the standings. Without a
// period, or for the whole season, it begins with the calendar. `OverviewButton` opens it.

import { useCompetition } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { useText } from '../../l10n';
import { BarButton } from '../../ui/kit/bar-button';
import { KitButton } from '../../ui/kit/kit-button';
import { lazyComponent } from '../../ui/kit/lazy-component';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { showAppModal } from '../../ui/kit/overlays';
import type { PeriodRef } from './period-ref';

const GamePeriodOverviewModal = lazyComponent(async () => (await import('./overview-modal')).GamePeriodOverviewModal);

const PeriodFixtures = lazyComponent(async () => (await import('./period-fixtures')).PeriodFixtures);

export const showGamePeriodOverviewModal = (period?: PeriodRef) =>
  showAppModal(() => <GamePeriodOverviewModal period={period} />, { name: 'GamePeriodOverviewModal' });

/** Disabled until the period is known. */
export function OverviewButton({ period, isCompact }: { period: PeriodRef | undefined; isCompact?: boolean }) {
  const t = useText();
  const action = { enabled: period !== undefined, onPress: () => void showGamePeriodOverviewModal(period) };
  if (isCompact) return <BarButton icon="overview" aria-label={t('overview')} {...action} />;
  return <KitButton variant="muted" icon="overview" label={t('overview')} {...action} />;
}

/** Opens a list of the matches or sessions of a game period, for users who are choosing players for it. */
export function FixturesButton({ gamePeriodId }: { gamePeriodId: string }) {
  const { fixturesWord } = useSport();
  if (!useCompetition()?.features.includes('fixtures')) return null;
  const open = () =>
    showAppModal(() => (
      <ModalPanel title={fixturesWord} width={480} height={560} padded={false}>
        <PeriodFixtures gamePeriodId={gamePeriodId} />
      </ModalPanel>
    ));
  return <BarButton icon="slate" aria-label={fixturesWord} onPress={() => void open()} />;
}
