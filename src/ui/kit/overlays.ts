// Dialogs, panels, sheets and menus are opened by `showAppModal` or `showPopover`. They resolve to what the content closes with, or to
// undefined when it is dismissed (backdrop, Escape, the phone's back). `OverlayHost` renders what is open.
//
// An overlay closes when the page changes, unless it `outlivesPage`. Content that reads the state of its screen is opened with that screen:
//
//   const screen = useThisScreen();
//   const openFilters = () => showAppModal(() => <Filters />, { side: 'end', screen });
import { createContext, type ReactNode, use, useCallback, useEffect } from 'react';
import { startDoubleTapGuard } from './double-tap';
import { useStableCallback } from './use-stable-callback';

export type Close<Result> = (result?: Result) => void;
export type Content<Result> = (close: Close<Result>) => ReactNode;

/** Comes from a `ScreenScope`, and lets the content read that screen's state. */
export type OverlayScreen = { provide: (content: ReactNode) => ReactNode };

export type OverlayOptions = {
  /** Only named overlays are logged. */
  name?: string;
  /** The name for screen readers, if the content has no title, or until it has loaded. */
  label?: string;
  /** True by default. If false, the user can only close the overlay from its content. */
  dismissible?: boolean;
  /** Slides up from the lower edge, as tall as its content. */
  sheet?: boolean;
  /** Opens at this edge of the window and as tall as the window: a menu, or the filters of a list. */
  side?: 'start' | 'end';
  /** Takes the whole window, whatever its size, as a camera does. */
  fillsWindow?: boolean;
  /** From `useThisScreen()`: the content sees the state of that screen, and is closed with it. */
  screen?: OverlayScreen;
  /** For what concerns the whole app. */
  outlivesPage?: boolean;
};

export type PopoverOptions = OverlayOptions & {
  /** As wide as the anchor, or a width in pixels; by its content when left out. */
  width?: 'anchor' | number;
  placement?: 'bottom start' | 'bottom' | 'bottom end' | 'top start' | 'top' | 'top end' | 'left' | 'right';
};

export type Overlay = PopoverOptions & {
  id: number;
  kind: 'modal' | 'sheet' | 'popover' | 'start' | 'end' | 'window';
  anchor?: Element | null;
  open: boolean;
  render: () => ReactNode;
  /** Closes the overlay unless its guard objects. `close` doesn't ask the guard. */
  dismiss: () => void;
  /** For "back": goes one step back within the content. False if there is no step. */
  stepBack: () => boolean;
  /** Sets what "back" does within the content. Returns a function that ends this. */
  interceptBack: (onBack: () => void) => () => void;
  close: () => void;
  /** Returns a function that removes the guard. */
  setGuard: (ask: MayClose) => () => void;
};

/** False if the overlay has to stay open, as for unsaved work. */
type MayClose = () => boolean | Promise<boolean>;

export type OverlayLog = (event: 'open_modal' | 'close_modal', parameters: { modal: string; action: string }) => void;

/** A closed overlay stays rendered for its animation. */
const CLOSE_ANIMATION_MS = 400;

let overlays: readonly Overlay[] = [];
let onLog: OverlayLog | undefined;
let nextId = 1;
const listeners = new Set<() => void>();

const setOverlays = (next: readonly Overlay[]) => {
  overlays = next;
  for (const listener of [...listeners]) listener();
};

/** Shows a dialog, panel or full page over the current one. */
export const showAppModal = <Result>(content: Content<Result>, options: OverlayOptions = {}) =>
  show(
    { ...options, kind: options.side ?? (options.sheet ? 'sheet' : options.fillsWindow ? 'window' : 'modal') },
    content,
  );

/** Shows content beside its anchor, or as a sheet on a phone. */
export const showPopover = <Result>(anchor: Element | null, content: Content<Result>, options: PopoverOptions = {}) =>
  show({ ...options, kind: 'popover', anchor }, content);

function show<Result>(options: PopoverOptions & Pick<Overlay, 'kind' | 'anchor'>, content: Content<Result>) {
  const id = nextId++;
  const log = (action: 'open' | 'close') => {
    if (options.name) onLog?.(`${action}_modal`, { modal: options.name, action });
  };
  return new Promise<Result | undefined>((resolve) => {
    const close: Close<Result> = (result) => {
      if (!overlays.some((overlay) => overlay.id === id && overlay.open)) return;
      startDoubleTapGuard();
      setOverlays(overlays.map((overlay) => (overlay.id === id ? { ...overlay, open: false } : overlay)));
      setTimeout(() => setOverlays(overlays.filter((overlay) => overlay.id !== id)), CLOSE_ANIMATION_MS);
      log('close');
      resolve(result);
    };
    log('open');
    startDoubleTapGuard();
    const render = () => content(close);
    setOverlays([
      ...overlays,
      { ...options, ...createDismissal(close), ...createBackSteps(), id, open: true, render, close },
    ]);
  });
}

function createDismissal(close: () => void): Pick<Overlay, 'dismiss' | 'setGuard'> {
  let mayClose: MayClose = () => true;
  let isAsking = false;
  return {
    setGuard: (ask) => {
      mayClose = ask;
      return () => {
        mayClose = () => true;
      };
    },
    async dismiss() {
      if (isAsking) return; // one key press can cause two calls
      isAsking = true;
      try {
        const answer = mayClose();
        if (answer === true || (await answer)) close();
      } finally {
        isAsking = false;
      }
    },
  };
}

function createBackSteps(): Pick<Overlay, 'stepBack' | 'interceptBack'> {
  let backAction: (() => void) | undefined;
  return {
    interceptBack: (onBack) => {
      backAction = onBack;
      return () => {
        backAction = undefined;
      };
    },
    stepBack() {
      const action = backAction;
      action?.();
      return action !== undefined;
    },
  };
}

export const hasOpenOverlay = () => overlays.some(({ open }) => open);

/** Goes one step back in the top overlay, or closes it if it is dismissible. False if no overlay is open. */
export function goBackInTopOverlay() {
  const top = overlays.findLast((overlay) => overlay.open);
  if (!top?.stepBack() && top?.dismissible !== false) top?.dismiss();
  return top !== undefined;
}

const closeAll = (shouldClose: (overlay: Overlay) => boolean) => {
  for (const overlay of overlays.filter(shouldClose)) overlay.close();
};

export const closeOverlaysOfPage = () => closeAll(({ outlivesPage }) => !outlivesPage);
export const closeOverlaysOfScreen = (screen: OverlayScreen) => closeAll((overlay) => overlay.screen === screen);

export const currentOverlays = () => overlays;
export const watchOverlays = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};
export const logOverlays = (log: OverlayLog | undefined) => {
  onLog = log;
};

/** For `ScreenScope`. */
export const ThisScreen = createContext<OverlayScreen | undefined>(undefined);
export const useThisScreen = () => use(ThisScreen);

/** For `OverlayView`. */
export const ThisOverlay = createContext<Pick<Overlay, 'dismiss' | 'setGuard' | 'interceptBack'> | undefined>(
  undefined,
);
/** Returns a function that closes the overlay around the calling component. Undefined on a page. */
export const useCloseOverlay = () => use(ThisOverlay)?.dismiss;
/** For `useLeaveGuard`. */
export const useOverlayGuard = () => use(ThisOverlay)?.setGuard;
/** Returns a function: true if nothing is open over the calling component, on a page or in an overlay. */
export function useIsOnTop(): () => boolean {
  const dismissThisOverlay = use(ThisOverlay)?.dismiss;
  return useCallback(() => overlays.findLast(({ open }) => open)?.dismiss === dismissThisOverlay, [dismissThisOverlay]);
}

/** Sets what "back" does instead of closing the overlay around the calling component. */
export function useBackInOverlay(onBack: (() => void) | undefined) {
  const interceptBack = use(ThisOverlay)?.interceptBack;
  const goBack = useStableCallback(() => onBack?.());
  const hasBackAction = onBack !== undefined;
  useEffect(() => (hasBackAction ? interceptBack?.(goBack) : undefined), [hasBackAction, interceptBack, goBack]);
}
