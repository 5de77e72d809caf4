// What a section says of itself until it is built.
import { type AppTextKey, useText } from '../l10n';
import { usePlace } from '../page/navigation';
import { usePageTitle } from '../page/page-title';
import type { RouteName } from '../page/routes';
import { EmptyState } from '../ui/kit/states';

/** Routes that share a page and have names of their own. */
const ownTitles: Partial<Record<RouteName, AppTextKey>> = {
  lineups: 'lineups',
  picks: 'picks',
  gameplay: 'gameplay',
};

export function ComingPage({ title, about }: { title: AppTextKey; about: AppTextKey }) {
  const t = useText();
  const own = usePlace((place) => place && ownTitles[place.name]);
  const name = t(own ?? title);
  usePageTitle(name);
  return <EmptyState title={name} message={`${t('comingSoon')} ${t(about)}`} icon="alarm" />;
}
