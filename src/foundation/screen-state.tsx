// Holds the state of a screen that many small components read. A component renders again only when the value of its selector changes,
// and once for each `set`, however much that changes.
//
//   const search = screenState((set) => ({ query: '', setQuery: (query: string) => set({ query }) }));
//   <ScreenScope of={search}> … useScreen(search, ({ query }) => query) … </ScreenScope>
//
// A sheet or dialog that is opened with `screen: useThisScreen()` reads it, too.
import { type Context, createContext, type ReactNode, use, useEffect, useState } from 'react';
import { type StateCreator, type StoreApi, useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { closeOverlaysOfScreen, type OverlayScreen, ThisScreen, useThisScreen } from '../ui/kit/overlays';

interface ScreenState<State, Options> {
  context: Context<StoreApi<State> | undefined>;
  create: (options: Options) => StoreApi<State>;
}

/** For a state that each screen creates from options of its own: `screenStateFrom((options) => (set) => …)`. */
export const screenStateFrom = <State, Options>(
  creator: (options: Options) => StateCreator<State>,
): ScreenState<State, Options> => ({
  context: createContext<StoreApi<State> | undefined>(undefined),
  create: (options) => createStore(creator(options)),
});

export const screenState = <State,>(creator: StateCreator<State>) => screenStateFrom<State, void>(() => creator);

type ScopeProps<State, Options> = {
  of: ScreenState<State, Options>;
  /** Uses the state of a `ScreenScope` around this one, if any. */
  isShared?: boolean;
  children: ReactNode;
  // biome-ignore lint/suspicious/noConfusingVoidType: a state without options has no such property to give
} & (void extends Options ? { options?: undefined } : { options: Options });

/** Holds the state for the components inside while it is mounted. `options` are read once. */
export function ScreenScope<State, Options>({ of, options, isShared, children }: ScopeProps<State, Options>) {
  const outerStore = use(of.context);
  const outerScreen = useThisScreen();
  const [{ wrap, screen }] = useState(() => {
    const store = (isShared && outerStore) || of.create(options as Options);
    const wrap = (content: ReactNode) => (
      <ThisScreen value={screen}>
        <of.context value={store}>{content}</of.context>
      </ThisScreen>
    );
    const provide = (content: ReactNode) => (outerScreen ? outerScreen.provide(wrap(content)) : wrap(content));
    const screen: OverlayScreen = { provide };
    return { wrap, screen };
  });
  useEffect(() => () => closeOverlaysOfScreen(screen), [screen]);
  return wrap(children);
}

/** For event handlers: `getState()` reads the state without subscribing to it. */
export function useScreenStore<State, Options>({ context }: ScreenState<State, Options>): StoreApi<State> {
  const store = use(context);
  if (!store) throw new Error('This view needs a ScreenScope around it; a sheet or dialog takes part with `screen`');
  return store;
}

export const useScreen = <State, Options, Value>(
  of: ScreenState<State, Options>,
  selector: (state: State) => Value,
): Value => useStore(useScreenStore(of), selector);
