/*
 * Fills the place of an empty list with a message and at most one way out of it. Filters that may
 * hide games come first, with a button that clears them. Otherwise the user's own list links to
 * another status with games, or to the lobby if there is none. A search gets its own message and
 * no button.
 */
import { useIsSearching } from '../../foundation/navigation/search';
import { useFormat, useText } from '../../l10n';
import type { GameType } from '../../shared/game-filters';
import { KitButton } from '../../ui/kit/kit-button';
import { EmptyState } from '../../ui/kit/states';
import { PageLink } from '../../ui/shell/page-link';
import { changeGamesQuery, hasFiltersOrOrder, isFiltering, useGamesQuery, withGamesQuery } from './games-query';
import { type GamesSelection, targetOfList, useStatusWithGames } from './games-selection';
import { gamesLabel } from './labels';

export function NoGames({ selection: { type, status }, isOwn }: { selection: GamesSelection; isOwn?: boolean }) {
  const t = useText();
  const { formatNoun } = useFormat();
  const isSearching = useIsSearching();
  const query = useGamesQuery();
  // The order is taken out so that `isFiltering` sees only the filters. Clearing, however, empties
  // the whole query, the order included.
  const { sort, ...filters } = query;
  const canClear = (isOwn ? isFiltering(filters) : hasFiltersOrOrder(query)) && !isSearching; // an order hides none of the own games
  const words = { status: t(status).toLowerCase(), games: formatNoun(gamesLabel(t, type)) };
  return (
    <EmptyState
      title={t(isSearching ? 'noGamesFound' : 'noGames', words)}
      action={
        canClear ? (
          <KitButton
            kind="outlined"
            variant="accent"
            label={t('clearResults')}
            onPress={() => changeGamesQuery(() => ({}))}
          />
        ) : (
          isOwn && !isSearching && <WayToGames type={type} />
        )
      }
    />
  );
}

/** A link to the user's games of another status, or to the lobby if there are none. */
function WayToGames({ type }: { type: GameType }) {
  const t = useText();
  const statusWithGames = useStatusWithGames(type);
  const { params } = targetOfList(type);
  const extra = withGamesQuery(useGamesQuery());
  const buttonStyle = { kind: 'outlined', variant: 'accent' } as const;
  // Only the link to the user's own games carries the current filters along; the lobby opens with
  // just the game type.
  if (!statusWithGames)
    return <KitButton {...buttonStyle} label={t('lobby')} link={<PageLink to="lobby" target={{ params }} />} />;
  const link = <PageLink to="my-games" target={{ params: { ...params, gameStatus: statusWithGames }, extra }} />;
  return <KitButton {...buttonStyle} label={t(statusWithGames)} link={link} />;
}
