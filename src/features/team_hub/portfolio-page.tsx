// The players whom the user has picked or starred, with their prices and points.
import { useEffect, useMemo, useState } from 'react';
import { shallow } from 'zustand/shallow';
import { navigate, whileHere } from '../../foundation/navigation/navigation';
import { currentExtra, pageExtra, setExtra } from '../../foundation/navigation/page-extra';
import { ScreenScope, useScreenStore } from '../../foundation/screen-state';
import { SeasonStates } from '../../foundation/season/list-states';
import { openPeriodId, useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useIsLate } from '../../foundation/store/is-late';
import { useStore } from '../../foundation/store/use-store';
import { gameKindLabel, useText } from '../../l10n';
import { ActionButton } from '../../ui/kit/action-button';
import { BarButton } from '../../ui/kit/bar-button';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { KitButton } from '../../ui/kit/kit-button';
import { lazyComponent } from '../../ui/kit/lazy-component';
import { showAppModal } from '../../ui/kit/overlays';
import { EmptyState, ErrorState } from '../../ui/kit/states';
import { PageLink } from '../../ui/shell/page-link';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import {
  PlayerFollowToggle,
  PlayerSelector,
  type PlayersQuery,
  playersListState,
  queryOf,
  type ShownPlayer,
  showPlayerModal,
} from '../players';
import { GetStartedTourButton, usePortfolioTour } from '../tours';

const PortfolioNotifications = lazyComponent(async () => (await import('../notifications')).PortfolioNotifications);

export function PortfolioPage() {
  const t = useText();
  // The fallback object allows destructuring before a season is known. Both ids form the key of
  // `ScreenScope`, so a change of competition or season remounts the list and its state instead of
  // carrying them over.
  const { competitionUuid, seasonUuid } = useSeasonScope() ?? {};
  usePortfolioTour();
  return (
    <PageScaffold
      title={t('portfolio')}
      actions={
        <>
          <GetStartedTourButton />
          <BarButton
            icon="notifications"
            aria-label={t('portfolioNotificationSettings')}
            onPress={() => void showAppModal(() => <PortfolioNotifications />, { name: 'portfolio_notifications' })}
          />
          <BarButton icon="swap" aria-label={t('quickSwap')} link={<PageLink to="quick-swap" />} />
        </>
      }
    >
      <ScreenScope key={`${competitionUuid} ${seasonUuid}`} of={playersListState}>
        <KeepQuery />
        <SeasonStates>
          <Portfolio />
        </SeasonStates>
      </ScreenScope>
    </PageScaffold>
  );
}

/**
 * Defined outside the component so that the selector gets the same function at every render.
 */
const followToggle = (player: ShownPlayer) => <PlayerFollowToggle player={player} />;

/** Leads to a swap of the player in all teams at once, such as after an injury. */
function SwapButton({ player }: { player: ShownPlayer }) {
  const t = useText();
  // The swap page's code is loaded at the press. If `whileHere` yields nothing, no navigation
  // follows. The player travels as extra data of the page, in a pair whose second place is still
  // null.
  const swap = async () => {
    const quickSwap = await whileHere(import('../quick_swap'));
    if (quickSwap) await navigate('quick-swap', { extra: quickSwap.swapPlayers.with([player, null]) });
  };
  return <ActionButton expanded variant="accent" icon="swap" label={t('quickSwap')} onAction={swap} />;
}

function Portfolio() {
  const t = useText();
  const isNarrow = useBreakpoint() < 768;
  const scope = useSeasonScope();
  const season = useSeason();
  // Teams are stored per game period, so the picked players are those of the season's open period.
  const gamePeriodId = season && openPeriodId(season);
  const starredPlayers = useStore('favouritePlayers', scope);
  // There are no arguments until both the scope and the period are known, as a request for teams
  // needs them all.
  const teams = useStore('rosters', scope && gamePeriodId ? { ...scope, type: 'team', gamePeriodId } : undefined);
  const sources = [starredPlayers, teams];
  // The period is passed only while the teams load. Once this turns true, `isAwaited` ends and the
  // page stops holding back the starred players.
  const isLate = useIsLate(teams.status === 'loading' ? gamePeriodId : undefined);
  // A player who is starred and also picked in two teams appears three times here; the set below
  // removes the repeats.
  const ids = [starredPlayers.rows, ...teams.rows.map(({ pickedPlayers }) => pickedPlayers)]
    .flat()
    .map(({ playerId }) => playerId);
  const isAwaited = teams.status === 'loading' && !isLate; // after a deadline, the starred players alone would look like all
  // Without any ids, one list that still loads is enough to wait, or the page would claim that the
  // portfolio is empty. With three starred players and late teams, those three are shown.
  const isLoading = isAwaited || (!ids.length && sources.some(({ status }) => status === 'loading'));
  // A sorted string compares by value: "b", "a", "b" and "a", "b" both become "a,b". Fresh arrays
  // with the same players thus keep the memoized filter below, and the list needn't be filtered
  // anew whenever the store changes.
  const ownPlayerIds = [...new Set(ids)].sort().join();
  const isOwnPlayer = useMemo(() => {
    const idSet = new Set(ownPlayerIds.split(','));
    return ({ id }: ShownPlayer) => idSet.has(id);
  }, [ownPlayerIds]);
  // One failed list is enough for the error, which goes before the empty state: a portfolio may
  // only look empty because its teams didn't load. The retry refreshes just the first list that
  // failed. If there are players, but the filters hide them all, `empty` stays undefined and the
  // selector decides what to show.
  const failedList = sources.find(({ status }) => status === 'error');
  return (
    <PlayerSelector
      isOffered={isLoading ? 'loading' : isOwnPlayer}
      action={isNarrow ? followToggle : undefined} // a wide list has a column for the star
      onPress={(player) => void showPlayerModal(player, { kind: 'team', footer: <SwapButton player={player} /> })}
      empty={
        failedList ? (
          <ErrorState onRetry={failedList.refresh} />
        ) : ownPlayerIds ? undefined : (
          <EmptyState
            icon="portfolio"
            title={t('portfolioEmpty')}
            message={`${t('portfolioTourAutoAdded')} ${t('starPlayerTourDescription')}`}
            action={
              !season?.isFinished && (
                <KitButton label={`${t('createPrefix')}${gameKindLabel(t, 'team')}`} link={<PageLink to="teams" />} />
              )
            }
          />
        )
      }
    />
  );
}

/**
 * Lives with the page's history entry rather than in the screen's store, which goes when
 * `ScreenScope` unmounts.
 */
const keptQuery = pageExtra<PlayersQuery | undefined>('portfolio', undefined);

/** Keeps the search, filters and order for when the user comes back. */
function KeepQuery() {
  const list = useScreenStore(playersListState);
  // The initializer of `useState` runs once, during the first render. As this component stands
  // before the list in the page, the list already starts with the kept query; an effect would show
  // it unfiltered first.
  useState(() => list.setState(currentExtra(keptQuery) ?? {}));
  // `subscribe` returns its own unsubscribe function, which the effect hands to React as the
  // cleanup.
  useEffect(
    () =>
      list.subscribe((state, before) => {
        // Compares field by field, so changes to other parts of the list's state don't write the
        // query again.
        if (!shallow(queryOf(state), queryOf(before))) setExtra(keptQuery, queryOf(state));
      }),
    [list],
  );
  return null;
}
