// What a section says of itself until it is built.
import { type AppTextKey, useText } from '../l10n';
import { usePlace } from '../page/navigation';
import type { RouteName } from '../page/routes';
import { EmptyState } from '../ui/kit/states';
import { PageScaffold } from '../ui/shell/page-scaffold';

/** Routes that share a page and have names of their own. */
const ownTitles: Partial<Record<RouteName, AppTextKey>> = {
  lineups: 'lineups',
  picks: 'picks',
  gameplay: 'gameplay',
  'create-game': 'createGame',
};

export function ComingPage({ title, about }: { title: AppTextKey; about: AppTextKey }) {
  const t = useText();
  const own = usePlace((place) => place && ownTitles[place.name]);
  return (
    <PageScaffold title={t(own ?? title)}>
      <EmptyState title={t('comingSoon')} message={t(about)} icon="alarm" />
    </PageScaffold>
  );
}
