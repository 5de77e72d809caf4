// `NoGames` stands where games would be, and leads to where there are some.
import { navigate } from '../../foundation/navigation';
import { useSeasonScope } from '../../foundation/scope';
import { useIsSearching } from '../../foundation/search';
import { useStore } from '../../foundation/use-store';
import { useFormat, useText } from '../../l10n';
import { KitButton } from '../../ui/kit/kit-button';
import { EmptyState } from '../../ui/kit/states';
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

/** My games open with those that have started. Whoever has just entered the first one finds it among the upcoming ones. */
function WayToGames({ which: { type, status } }: { which: WhichGames }) {
  const t = useText();
  const scope = useSeasonScope();
  const upcoming = useStore('ownGames', scope && { ...scope, type, status: 'upcoming' }, 'localDataOnly');
  const { params } = listOf(type);
  const look = { kind: 'outlined', variant: 'accent' } as const;
  if (status === 'upcoming' || upcoming.status === 'empty')
    return <KitButton {...look} label={t('lobby')} onPress={() => void navigate('lobby', { params })} />;
  const showUpcoming = () => void navigate('my-games', { params: { ...params, gameStatus: 'upcoming' } });
  return upcoming.rows.length > 0 && <KitButton {...look} label={t('upcoming')} onPress={showUpcoming} />;
}
