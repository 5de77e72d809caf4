// `NoGames` stands where games would be, and leads back to more of them where a choice has left none.
import { useIsSearching } from '../../foundation/search';
import { useFormat, useText } from '../../l10n';
import { KitButton } from '../../ui/kit/kit-button';
import { EmptyState } from '../../ui/kit/states';
import { changeBrowse, isBrowsing, useBrowse } from './browse';
import { gamesLabel } from './labels';
import type { WhichGames } from './which-games';

export function NoGames({ which: { type, status } }: { which: WhichGames }) {
  const t = useText();
  const { formatNoun } = useFormat();
  const isSearching = useIsSearching();
  const isNarrowed = isBrowsing(useBrowse()) && !isSearching;
  const words = { status: t(status).toLowerCase(), games: formatNoun(gamesLabel(t, type)) };
  return (
    <EmptyState
      title={t(isSearching ? 'noGamesFound' : 'noGames', words)}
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
