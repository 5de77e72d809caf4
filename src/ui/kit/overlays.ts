// The one way to put something over the page. `showAppModal` and `showPopover` show it and promise what it is closed with;
// `undefined` says that the user turned away (backdrop, Escape, the phone's back). `OverlayHost` draws what is open.
//
// An overlay goes with the page that it lies over. Content that reads the state of its screen is opened with that screen:
//
//   const screen = useThisScreen();
//   const openFilters = () => showAppModal(() => <Filters />, { side: 'end', screen });
import { createContext, type ReactNode, use, useCallback, useEffect } from 'react';
import { startDoubleTapGuard } from './double-tap';
import { useStableCallback } from './use-stable-callback';

export type Close<Result> = (result?: Result) => void;
export type Content<Result> = (close: Close<Result>) => ReactNode;

/** What a `ScreenScope` gives to what is opened from inside it. */
export type OverlayScreen = { provide: (content: ReactNode) => ReactNode };

export type OverlayOptions = {
  /** Only named overlays are logged. */
  name?: string;
  /** What a screen reader calls it, for content without a title of its own, or while that is still on its way. */
  label?: string;
  /** Off: only the content closes it. */
  dismissible?: boolean;
  /** On a phone it slides up from the lower edge, as tall as its content. */
  sheet?: boolean;
  /** As tall as the window, at that edge of it: a menu, or the filters of a list. */
  side?: 'start' | 'end';
  /** Takes the whole window, whatever its size, as a camera does. */
  fillsWindow?: boolean;
  /** From `useThisScreen()`: the content sees the state of that screen, and is closed with it. */
  screen?: OverlayScreen;
  /** For what concerns the whole app: it stays when the page changes. */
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
  draw: () => ReactNode;
  /** What the user does; content that would lose something is asked first. */
  dismiss: () => void;
  /** For "back", which leads through the content first: false when there is no step to take. */
  stepBack: () => boolean;
  holdBack: (onBack: () => void) => () => void;
  close: () => void;
  guard: (ask: MayClose) => () => void;
};

/** Whether the content can go now. */
type MayClose = () => boolean | Promise<boolean>;

export type OverlayLog = (event: 'open_modal' | 'close_modal', parameters: { modal: string; action: string }) => void;

/** How long a closed overlay stays to be animated away. */
const leaveTime = 400;

let overlays: readonly Overlay[] = [];
let onLog: OverlayLog | undefined;
let nextId = 1;
const listeners = new Set<() => void>();

const set = (next: readonly Overlay[]) => {
  overlays = next;
  for (const listener of [...listeners]) listener();
};

/** Shows a dialog, panel or full page over the current one. */
export const showAppModal = <Result>(content: Content<Result>, options: OverlayOptions = {}) =>
  show(
    { ...options, kind: options.side ?? (options.sheet ? 'sheet' : options.fillsWindow ? 'window' : 'modal') },
    content,
  );

/** Shows content beside its anchor; on a phone, where there is no beside, as a sheet. */
export const showPopover = <Result>(anchor: Element | null, content: Content<Result>, options: PopoverOptions = {}) =>
  show({ ...options, kind: 'popover', anchor }, content);

function show<Result>(shape: PopoverOptions & Pick<Overlay, 'kind' | 'anchor'>, content: Content<Result>) {
  const id = nextId++;
  const log = (action: 'open' | 'close') => {
    if (shape.name) onLog?.(`${action}_modal`, { modal: shape.name, action });
  };
  return new Promise<Result | undefined>((resolve) => {
    const close: Close<Result> = (result) => {
      if (!overlays.some((overlay) => overlay.id === id && overlay.open)) return;
      startDoubleTapGuard();
      set(overlays.map((overlay) => (overlay.id === id ? { ...overlay, open: false } : overlay)));
      setTimeout(() => set(overlays.filter((overlay) => overlay.id !== id)), leaveTime);
      log('close');
      resolve(result);
    };
    log('open');
    startDoubleTapGuard();
    const draw = () => content(close);
    set([...overlays, { ...shape, ...dismissal(close), ...steps(), id, open: true, draw, close }]);
  });
}

function dismissal(close: () => void): Pick<Overlay, 'dismiss' | 'guard'> {
  let mayClose: MayClose = () => true;
  let isAsking = false;
  return {
    guard: (ask) => {
      mayClose = ask;
      return () => {
        mayClose = () => true;
      };
    },
    async dismiss() {
      if (isAsking) return; // one key may say it twice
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

function steps(): Pick<Overlay, 'stepBack' | 'holdBack'> {
  let step: (() => void) | undefined;
  return {
    holdBack: (onBack) => {
      step = onBack;
      return () => {
        step = undefined;
      };
    },
    stepBack() {
      const taken = step;
      taken?.();
      return taken !== undefined;
    },
  };
}

export const hasOpenOverlay = () => overlays.some(({ open }) => open);

/** Leads one step back in what lies on top, or closes it, unless only its content may; says whether there was anything. */
export function goBackInTopOverlay() {
  const top = overlays.findLast((overlay) => overlay.open);
  if (!top?.stepBack() && top?.dismissible !== false) top?.dismiss();
  return top !== undefined;
}

const closeAll = (isConcerned: (overlay: Overlay) => boolean) => {
  for (const overlay of overlays.filter(isConcerned)) overlay.close();
};

export const closeOverlaysOfPage = () => closeAll(({ outlivesPage }) => !outlivesPage);
export const closeOverlaysOfScreen = (screen: OverlayScreen) => closeAll((overlay) => overlay.screen === screen);

/** For `OverlayHost`. */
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
export const ThisOverlay = createContext<Pick<Overlay, 'dismiss' | 'guard' | 'holdBack'> | undefined>(undefined);
/** What closes the overlay around the calling component; nothing on a page. */
export const useCloseOverlay = () => use(ThisOverlay)?.dismiss;
/** For `useLeaveGuard`. */
export const useOverlayGuard = () => use(ThisOverlay)?.guard;
/** Tells, whenever it is asked, whether nothing lies over the calling component, be it on a page or in an overlay. */
export function useIsOnTop(): () => boolean {
  const own = use(ThisOverlay)?.dismiss;
  return useCallback(() => overlays.findLast(({ open }) => open)?.dismiss === own, [own]);
}

/** What "back" does instead of closing the overlay around it. */
export function useBackInOverlay(onBack: (() => void) | undefined) {
  const holdBack = use(ThisOverlay)?.holdBack;
  const goBack = useStableCallback(() => onBack?.());
  const isNeeded = onBack !== undefined;
  useEffect(() => (isNeeded ? holdBack?.(goBack) : undefined), [isNeeded, holdBack, goBack]);
}
