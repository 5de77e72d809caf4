// `part` gives a component that comes over the network when it is first drawn, and shows that it loads until then.
//
//   const Legend = part(async () => (await import('./legend')).Legend);
//
// React's own `lazy` would hold back for 300 ms what has come, and remember a failure for good.
import { type ComponentType, type ReactNode, useEffect, useState } from 'react';
import { AT_ONCE, tryAgain } from '../../platform/try-again';
import { LoadingState } from './loading-state';

export type Part<Props> = ComponentType<Props> & {
  /** For what will soon be wanted. */
  prepare: () => Promise<void>;
};

/** A failure is thrown where the part should have stood: the nearest `FaultBoundary` tells the user. */
export function part<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  meanwhile: ReactNode = <LoadingState />,
  pauses = AT_ONCE,
): Part<Props> {
  const source: Source<Props> = {
    loaded: undefined,
    prepare: async () => {
      source.loaded ??= await tryAgain(load, pauses);
    },
  };
  return Object.assign((props: Props) => <Loaded source={source} meanwhile={meanwhile} props={props} />, {
    prepare: source.prepare,
  });
}

type Source<Props> = { loaded: ComponentType<Props> | undefined; prepare: () => Promise<void> };
type LoadedProps<Props> = { source: Source<Props>; meanwhile: ReactNode; props: Props };

function Loaded<Props extends object>({ source, meanwhile, props }: LoadedProps<Props>) {
  const [outcome, setOutcome] = useState<{ error?: unknown }>({});
  const View = source.loaded;
  useEffect(() => {
    if (View) return;
    source.prepare().then(
      () => setOutcome({}),
      (error: unknown) => setOutcome({ error }),
    );
  }, [View, source]);
  if (outcome.error) throw outcome.error;
  return View ? <View {...props} /> : meanwhile;
}
