// `GamesList` shows the games of a read as tiles or rows, or says why there are none.
import { useState } from 'react';
import type { StoreList } from '../../foundation/use-store';
import { useFormat, useText } from '../../l10n';
import { KitButton } from '../../ui/kit/kit-button';
import { EmptyState, ErrorState } from '../../ui/kit/states';
import { changeBrowse, isBrowsing, useBrowse } from './browse';
import type { GamesLayout } from './game-card';
import { GameGrid, GameRows } from './game-lists';
import type { GamesPlace } from './games-place';
import { gamesLabel } from './labels';
import type { ListedGame } from './listed-game';

type Games = StoreList<ListedGame>;

/**
 * `place` gives the type for the label and, with its status, the words for an empty list.
 */
interface GamesListProps {
  games: Games;
  layout: GamesLayout;
  place: GamesPlace;
}

export function GamesList({ games: latest, layout, place }: GamesListProps) {
  const t = useText();
  // Must stay above the returns below: it uses state, and React needs the same hooks in the same
  // order on each render.
  const games = useSteady(latest);
  if (games.status === 'error') return <GamesFailed games={games} />;
  if (games.status === 'empty') return <NoGames place={place} />;
  const View = layout === 'grid' ? GameGrid : GameRows;
  // Only a first load still has the status 'loading' here. It passes undefined instead of an empty
  // list, so the view can tell "not known yet" from "no games".
  return <View label={gamesLabel(t, place.type)} games={games.status === 'loading' ? undefined : games.rows} />;
}

/** While a changed filter is looked up, the games of the last one stay, so that nothing flickers. */
function useSteady(latest: Games): Games {
  // Starts with the first read, even if that is still loading, as there is nothing older to show
  // then.
  const [shown, setShown] = useState(latest);
  // Setting state while rendering makes React render again at once, before the children. The
  // comparison ends this: in the second pass `shown` is `latest`.
  if (latest !== shown && latest.status !== 'loading') setShown(latest);
  // With games A shown, a read that is loading still gives A, and its result B is returned in the
  // render in which it arrives. Errors and empty results are kept in the same way.
  return latest.status === 'loading' ? shown : latest;
}

export const GamesFailed = ({ games }: { games: Pick<Games, 'refresh'> }) => {
  const t = useText();
  return <ErrorState message={t('gamesNotLoaded')} onRetry={games.refresh} />;
};

export function NoGames({ place: { type, status } }: { place: GamesPlace }) {
  const t = useText();
  const { formatNoun } = useFormat();
  // The button that clears the filters is offered only if filters are set. Otherwise `action` is
  // false.
  const isNarrowed = isBrowsing(useBrowse());
  const words = { status: t(status).toLowerCase(), games: formatNoun(gamesLabel(t, type)) };
  return (
    <EmptyState
      title={t('noGamesFound', words)}
      action={
        isNarrowed && (
          <KitButton
            kind="outlined"
            variant="accent"
            label={t('clearResults')}
            onPress={() => changeBrowse(() => ({}))}
          />
        )
      }
    />
  );
}
