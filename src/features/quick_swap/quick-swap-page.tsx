// Replaces one player by another in several of the user's teams at once.

import { goBack, pageExtra, useExtra, useQuery } from '../../foundation/navigation';
import { useOfferedPeriods } from '../../foundation/offered-periods';
import { openPeriodId, useSeason } from '../../foundation/scope';
import { useText } from '../../l10n';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { PeriodSelectorBar } from '../../ui/shell/period-selector-bar';
import type { ShownPlayer } from '../players';
import { QuickSwapView } from './quick-swap-view';

/** The player about whom the page is opened: `navigate('quick-swap', { extra: swappedPlayer.with(player) })`. */
export const swappedPlayer = pageExtra<ShownPlayer | undefined>('swapped-player', undefined);

export function QuickSwapPage() {
  const t = useText();
  const season = useSeason();
  const query = useQuery();
  const periods = useOfferedPeriods();
  const gamePeriodId = query.period ?? (season && openPeriodId(season));
  const player = useExtra(swappedPlayer);
  return (
    <PageScaffold title={t('quickSwap')} rows={<PeriodSelectorBar periods={periods} selected={gamePeriodId} />}>
      {gamePeriodId && (
        <QuickSwapView type="team" gamePeriodId={gamePeriodId} player={player} onDone={() => goBack('portfolio')} />
      )}
    </PageScaffold>
  );
}
