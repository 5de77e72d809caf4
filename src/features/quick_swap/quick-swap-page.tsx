// Replaces one player by another in several of the user's teams at once.
import { useEffect, useState } from 'react';
import { goBack } from '../../foundation/navigation/back';
import { useLookup, useQuery } from '../../foundation/navigation/navigation';
import { pageExtra, setExtra, useExtra } from '../../foundation/navigation/page-extra';
import { useScreen } from '../../foundation/screen-state';
import { SeasonStates } from '../../foundation/season/list-states';
import { useOfferedPeriods } from '../../foundation/season/offered-periods';
import { openPeriodId, useSeason } from '../../foundation/season/scope';
import { useText } from '../../l10n';
import type { Season } from '../../models/season';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { PeriodSelectorBar } from '../../ui/shell/period-selector-bar';
import { FixturesButton } from '../schedule';
import type { SwapPlayers } from './quick-swap-model';
import { noPlayers, quickSwap } from './quick-swap-state';
import { QuickSwapSkeleton, QuickSwapView } from './quick-swap-view';

/** The players chosen on the page. To open it with one: `navigate('quick-swap', { extra: swapPlayers.with([player, null]) })`. */
export const swapPlayers = pageExtra<SwapPlayers>('swap-players', noPlayers);

export function QuickSwapPage() {
  const t = useText();
  const season = useSeason();
  const openedPeriodId = useOpenedPeriod(season);
  const query = useQuery();
  const periods = useOfferedPeriods();
  const gamePeriodId = query.period ?? openedPeriodId;
  const players = useExtra(swapPlayers);
  return (
    <PageScaffold
      title={t('quickSwap')}
      actions={gamePeriodId && <FixturesButton gamePeriodId={gamePeriodId} />}
      rows={<PeriodSelectorBar periods={periods} selected={gamePeriodId} />}
    >
      {gamePeriodId ? (
        <QuickSwapView type="team" gamePeriodId={gamePeriodId} players={players} onDone={() => goBack('portfolio')}>
          <KeepPlayers />
        </QuickSwapView>
      ) : (
        <SeasonStates>
          <QuickSwapSkeleton />
        </SeasonStates>
      )}
    </PageScaffold>
  );
}

/** The game period that was open when the user began here. After its deadline, the page must not go on with teams of the next one. */
function useOpenedPeriod(season: Season | undefined): string | undefined {
  const [openedPeriod, setOpenedPeriod] = useState<{ season: string; periodId: string }>();
  const periodId = season && openPeriodId(season);
  const isOutdated = useLookup(({ isPinned }) => !isPinned && periodId !== openedPeriod?.periodId);
  if (season && periodId && (isOutdated || season.uuid !== openedPeriod?.season))
    setOpenedPeriod({ season: season.uuid, periodId });
  return openedPeriod?.periodId;
}

/** Keeps the chosen players for when the user comes back. */
function KeepPlayers() {
  const players = useScreen(quickSwap, (state) => state.players);
  useEffect(() => setExtra(swapPlayers, players), [players]);
  return null;
}
