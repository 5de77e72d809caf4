// `PageSlot` shows a page inside its frame. The code of a page is loaded when it is first needed.
import type { PageName } from '../foundation/navigation/routes';
import { loadLaterTexts } from '../l10n';
import { RETRY_DELAYS } from '../platform/with-retries';
import { ErrorBoundary } from '../ui/kit/error-boundary';
import { loadLaterIcons } from '../ui/kit/icon';
import { type LazyComponent, lazyComponent } from '../ui/kit/lazy-component';
import { showFailure } from './page-failure';
import { PagePlaceholder } from './page-placeholder';
import { pages } from './pages';

/** Pages that need only the texts and icons of the first download. */
const firstPages = ['authentication', 'lobby'];

const lazyPages = Object.fromEntries(
  Object.entries(pages).map(([name, load]) => {
    const loadAll = async () => (await Promise.all([load(), loadLaterTexts(), loadLaterIcons()]))[0];
    return [
      name,
      firstPages.includes(name)
        ? lazyComponent(load, <PagePlaceholder />, RETRY_DELAYS)
        : lazyComponent(loadAll, <PagePlaceholder />),
    ];
  }),
) as Record<PageName, LazyComponent<object>>;

export const preloadPage = (name: PageName) => void lazyPages[name].preload().catch(() => undefined); // retried when the page is shown

export function PageSlot({ name }: { name: PageName }) {
  const Page = lazyPages[name];
  return (
    <ErrorBoundary key={name} fallback={showFailure}>
      <Page />
    </ErrorBoundary>
  );
}
