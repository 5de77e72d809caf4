// The place of a page in its frame. Each page comes in its own part of the program, when it is first needed.
import { Component, type ComponentType, lazy, type ReactNode, Suspense } from 'react';
import type { PageName } from '../page/routes';
import { ErrorState, LoadingState } from '../ui/kit/states';
import { pages } from './pages';

const parts = new Map<PageName, ComponentType>();

function partOf(name: PageName): ComponentType {
  let part = parts.get(name);
  if (!part) {
    part = lazy(async () => {
      try {
        return { default: await pages[name]() };
      } catch (error) {
        parts.delete(name); // whoever comes back later gets another try
        throw error;
      }
    });
    parts.set(name, part);
  }
  return part;
}

export function PageSlot({ name }: { name: PageName }) {
  const Page = partOf(name);
  return (
    <PageBoundary key={name}>
      <Suspense fallback={<LoadingState />}>
        <Page />
      </Suspense>
    </PageBoundary>
  );
}

type Condition = 'fine' | 'failed' | 'retrying';

class PageBoundary extends Component<{ children: ReactNode }, { condition: Condition }> {
  override state: { condition: Condition } = { condition: 'fine' };

  static getDerivedStateFromError = () => ({ condition: 'failed' });

  /**
   * Browsers may remember that a part failed to load, and a new release has other parts: only the whole app helps, loaded anew
   * at the same address. Without a network that would end in an empty window, so the message stays until there is one.
   */
  private readonly retry = async () => {
    this.setState({ condition: 'retrying' });
    const answer = await fetch(location.pathname, { method: 'HEAD', cache: 'no-store' }).catch(() => undefined);
    if (answer?.ok) location.reload();
    else this.setState({ condition: 'failed' });
  };

  override render() {
    const { condition } = this.state;
    if (condition === 'fine') return this.props.children;
    return condition === 'failed' ? <ErrorState onRetry={this.retry} /> : <LoadingState />;
  }
}
