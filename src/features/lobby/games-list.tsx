// `GamesList` shows the games of a read as tiles or rows, or says why there are none.
import { type ReactNode, useState } from 'react';
import { useFormat, useText } from '../../l10n';
import type { StoreList } from '../../page/use-store';
import { KitButton } from '../../ui/kit/kit-button';
import { Skeleton } from '../../ui/kit/skeleton';
import { EmptyState, ErrorState } from '../../ui/kit/states';
import { TileGrid } from '../../ui/kit/tiles';
import { changeBrowse, isBrowsing, useBrowse } from './browse';
import { GameCard, type GamesLayout } from './game-card';
import styles from './games-list.module.css';
import type { GamesPlace } from './games-place';
import { gamesLabel } from './labels';
import type { ListedGame } from './listed-game';

type Games = StoreList<ListedGame>;

interface GamesListProps {
  games: Games;
  layout: GamesLayout;
  place: GamesPlace;
}

export function GamesList({ games: latest, layout, place }: GamesListProps) {
  const t = useText();
  const games = useSteady(latest);
  if (games.status === 'error') return <GamesFailed games={games} />;
  if (games.status === 'empty') return <NoGames place={place} />;
  const View = layout === 'grid' ? TileGrid : GameRows;
  return (
    <View label={gamesLabel(t, place.type)} items={games.status === 'loading' ? undefined : games.rows}>
      {(game) => <GameCard game={game} layout={layout} />}
    </View>
  );
}

/** While a changed filter is looked up, the games of the last one stay, so that nothing flickers. */
function useSteady(latest: Games): Games {
  const [shown, setShown] = useState(latest);
  if (latest !== shown && latest.status !== 'loading') setShown(latest);
  return latest.status === 'loading' ? shown : latest;
}

interface GameRowsProps {
  label: string;
  /** Left out while they are loading. */
  items?: readonly ListedGame[];
  children: (game: ListedGame) => ReactNode;
}

const places = ['1', '2', '3', '4', '5', '6'];

export const GameRows = ({ label, items, children }: GameRowsProps) => (
  <ul className={styles.rows} aria-label={label} aria-busy={!items}>
    {items?.map((game) => <li key={game.id}>{children(game)}</li>) ??
      places.map((place) => (
        <li key={place}>
          <Skeleton height="100%" />
        </li>
      ))}
  </ul>
);

export const GamesFailed = ({ games }: { games: Pick<Games, 'refresh'> }) => {
  const t = useText();
  return <ErrorState message={t('gamesNotLoaded')} onRetry={games.refresh} />;
};

export function NoGames({ place: { type, status } }: { place: GamesPlace }) {
  const t = useText();
  const { formatNoun } = useFormat();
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
