// The place of a page in its frame. Each page comes in its own part of the program, when it is first needed.
import { Component, type ComponentType, type ReactNode, useEffect, useState } from 'react';
import type { PageName } from '../page/routes';
import { ErrorState, LoadingState } from '../ui/kit/states';
import { pages } from './pages';

const parts = new Map<PageName, ComponentType>();

async function loadPart(name: PageName): Promise<ComponentType> {
  const part = parts.get(name) ?? (await pages[name]());
  parts.set(name, part);
  return part;
}

export const PageSlot = ({ name }: { name: PageName }) => (
  <PageBoundary key={name}>
    <Part name={name} />
  </PageBoundary>
);

/** React's own way of waiting holds a page back for 300 ms once its loading state was to be seen. */
function Part({ name }: { name: PageName }) {
  const [{ Page, error }, setPart] = useState<{ Page?: ComponentType; error?: unknown }>({ Page: parts.get(name) });
  useEffect(() => {
    loadPart(name).then(
      (loaded) => setPart({ Page: loaded }),
      (reason) => setPart({ error: reason }),
    );
  }, [name]);
  if (error) throw error;
  return Page ? <Page /> : <LoadingState />;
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
