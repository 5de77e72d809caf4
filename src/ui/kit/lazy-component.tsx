// `lazyComponent` returns a component whose code is loaded when it is first rendered. Until then, it shows `fallback`.
//
//   const Legend = lazyComponent(async () => (await import('./legend')).Legend);
//
// React's own `lazy` would keep the fallback for 300 ms even if the code has loaded, and never retry after a failure.
import { type ComponentType, type ReactNode, useEffect, useState } from 'react';
import { SINGLE_RETRY, withRetries } from '../../platform/with-retries';
import { LoadingState } from './loading-state';

export type LazyComponent<Props> = ComponentType<Props> & {
  preload: () => Promise<void>;
};

/** If loading fails, the component throws: the nearest `ErrorBoundary` handles that. */
export function lazyComponent<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  fallback: ReactNode = <LoadingState />,
  retryDelays = SINGLE_RETRY,
): LazyComponent<Props> {
  const source: Source<Props> = {
    component: undefined,
    preload: async () => {
      source.component ??= await withRetries(load, retryDelays);
    },
  };
  return Object.assign((props: Props) => <LazyView source={source} fallback={fallback} props={props} />, {
    preload: source.preload,
  });
}

type Source<Props> = { component: ComponentType<Props> | undefined; preload: () => Promise<void> };
type LazyViewProps<Props> = { source: Source<Props>; fallback: ReactNode; props: Props };

function LazyView<Props extends object>({ source, fallback, props }: LazyViewProps<Props>) {
  const [outcome, setOutcome] = useState<{ error?: unknown }>({});
  const View = source.component;
  useEffect(() => {
    if (View) return;
    source.preload().then(
      () => setOutcome({}),
      (error: unknown) => setOutcome({ error }),
    );
  }, [View, source]);
  if (outcome.error) throw outcome.error;
  return View ? <View {...props} /> : fallback;
}
