// The place of a page in its frame. Each page comes in its own part of the program, when it is first needed.
import type { PageName } from '../foundation/routes';
import { loadLaterTexts } from '../l10n';
import { PAUSES } from '../platform/try-again';
import { FaultBoundary } from '../ui/kit/fault-boundary';
import { loadLaterIcons } from '../ui/kit/icon';
import { type Part, part } from '../ui/kit/part';
import { showFailure } from './page-failure';
import { PageToCome } from './page-to-come';
import { pages } from './pages';

/** They use nothing but the texts and icons that are there from the start. */
const firstPages = ['authentication', 'lobby'];

const parts = Object.fromEntries(
  Object.entries(pages).map(([name, load]) => {
    const loadAll = async () => (await Promise.all([load(), loadLaterTexts(), loadLaterIcons()]))[0];
    return [name, firstPages.includes(name) ? part(load, <PageToCome />, PAUSES) : part(loadAll, <PageToCome />)];
  }),
) as Record<PageName, Part<object>>;

/** For a page that will soon be wanted. */
export const preparePage = (name: PageName) => void parts[name].prepare().catch(() => undefined); // whoever wants it tries again

export function PageSlot({ name }: { name: PageName }) {
  const Page = parts[name];
  return (
    <FaultBoundary key={name} instead={showFailure}>
      <Page />
    </FaultBoundary>
  );
}
