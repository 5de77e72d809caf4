// `NoGames` stands where games would be, and leads to where there are some.
import { useSeasonScope } from '../../foundation/scope';
import { useIsSearching } from '../../foundation/search';
import { useStore } from '../../foundation/use-store';
import { useFormat, useText } from '../../l10n';
import { KitButton } from '../../ui/kit/kit-button';
import { EmptyState } from '../../ui/kit/states';
import { PageLink } from '../../ui/shell/page-link';
import { changeBrowse, isBrowsing, useBrowse } from './browse';
import { gamesLabel } from './labels';
import { listOf, type WhichGames } from './which-games';

export function NoGames({ which: { type, status }, isOwn }: { which: WhichGames; isOwn?: boolean }) {
  const t = useText();
  const { formatNoun } = useFormat();
  const isSearching = useIsSearching();
  const isNarrowed = isBrowsing(useBrowse()) && !isSearching;
  const words = { status: t(status).toLowerCase(), games: formatNoun(gamesLabel(t, type)) };
  return (
    <EmptyState
      title={t(isSearching ? 'noGamesFound' : 'noGames', words)}
      action={
        isNarrowed ? (
          <KitButton
            kind="outlined"
            variant="accent"
            label={t('clearResults')}
            onPress={() => changeBrowse(() => ({}))}
          />
        ) : (
          isOwn && !isSearching && <WayToGames which={{ type, status }} />
        )
      }
    />
  );
}

/**
 * My games open with those that have started. Whoever has just entered the first one finds it among the upcoming ones, and whoever
 * has looked there until the start finds it among the started ones.
 */
function WayToGames({ which: { type, status } }: { which: WhichGames }) {
  const t = useText();
  const scope = useSeasonScope();
  const other = status === 'upcoming' ? 'started' : 'upcoming';
  const others = useStore('ownGames', scope && { ...scope, type, status: other }, 'localDataOnly');
  const { params } = listOf(type);
  const look = { kind: 'outlined', variant: 'accent' } as const;
  if (others.status === 'empty')
    return <KitButton {...look} label={t('lobby')} link={<PageLink to="lobby" target={{ params }} />} />;
  const toOthers = <PageLink to="my-games" target={{ params: { ...params, gameStatus: other } }} />;
  return others.rows.length > 0 && <KitButton {...look} label={t(other)} link={toOthers} />;
}
