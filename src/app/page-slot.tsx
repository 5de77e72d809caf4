// The place of a page in its frame. Each page comes in its own part of the program, when it is first needed.
import { type ComponentType, useEffect, useState } from 'react';
import type { PageName } from '../foundation/routes';
import { LoadingState } from '../ui/kit/states';
import { FaultBoundary } from './fault-boundary';
import { pages } from './pages';

const parts = new Map<PageName, ComponentType>();

async function loadPart(name: PageName): Promise<ComponentType> {
  const part = parts.get(name) ?? (await pages[name]());
  parts.set(name, part);
  return part;
}

/** For a page that will soon be wanted. */
export const preparePage = (name: PageName) => void loadPart(name).catch(() => undefined); // whoever wants it tries again

export const PageSlot = ({ name }: { name: PageName }) => (
  <FaultBoundary key={name}>
    <Part name={name} />
  </FaultBoundary>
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
