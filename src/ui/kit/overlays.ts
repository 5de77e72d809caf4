// The one way to put something over the page. `showAppModal` and `showPopover` show it and promise what it is closed with;
// `undefined` says that the user turned away (backdrop, Escape, the phone's back). `OverlayHost` draws what is open.
import { createContext, type ReactNode, use } from 'react';

export type Close<Result> = (result?: Result) => void;
export type Content<Result> = (close: Close<Result>) => ReactNode;

export type OverlayOptions = {
  /** Only named overlays are logged. */
  name?: string;
  /** What a screen reader calls it, for content without a title of its own. */
  label?: string;
  /** Off: only the content closes it. */
  dismissible?: boolean;
  /** On a phone it slides up from the lower edge, as tall as its content. */
  sheet?: boolean;
  /** As tall as the window, at that edge of it: a menu, or the filters of a list. */
  side?: 'start' | 'end';
};

export type PopoverOptions = OverlayOptions & {
  /** As wide as the anchor, or a width in pixels; by its content when left out. */
  width?: 'anchor' | number;
  placement?: 'bottom start' | 'bottom' | 'bottom end' | 'top start' | 'top' | 'top end' | 'left' | 'right';
};

export type Overlay = PopoverOptions & {
  id: number;
  host: object | undefined;
  kind: 'modal' | 'sheet' | 'popover' | 'start' | 'end';
  anchor?: Element | null;
  open: boolean;
  draw: () => ReactNode;
  dismiss: () => void;
};

export type OverlayLog = (event: 'open_modal' | 'close_modal', parameters: { modal: string; action: string }) => void;

/** How long a closed overlay stays to be animated away. */
const leaveTime = 400;

let overlays: readonly Overlay[] = [];
let hosts: readonly { key: object; onLog?: OverlayLog }[] = [];
let nextId = 1;
const listeners = new Set<() => void>();

const set = (next: readonly Overlay[]) => {
  overlays = next;
  for (const listener of [...listeners]) listener();
};

/** Shows a dialog, panel or full page over the current one. */
export const showAppModal = <Result>(content: Content<Result>, options: OverlayOptions = {}) =>
  show({ ...options, kind: options.side ?? (options.sheet ? 'sheet' : 'modal') }, content);

/** Shows content beside its anchor; on a phone, where there is no beside, as a sheet. */
export const showPopover = <Result>(anchor: Element | null, content: Content<Result>, options: PopoverOptions = {}) =>
  show({ ...options, kind: 'popover', anchor }, content);

function show<Result>(shape: PopoverOptions & Pick<Overlay, 'kind' | 'anchor'>, content: Content<Result>) {
  const id = nextId++;
  const host = hosts.at(-1);
  const log = (action: 'open' | 'close') => {
    if (shape.name) host?.onLog?.(`${action}_modal`, { modal: shape.name, action });
  };
  return new Promise<Result | undefined>((resolve) => {
    const close: Close<Result> = (result) => {
      if (!overlays.some((overlay) => overlay.id === id && overlay.open)) return;
      set(overlays.map((overlay) => (overlay.id === id ? { ...overlay, open: false } : overlay)));
      setTimeout(() => set(overlays.filter((overlay) => overlay.id !== id)), leaveTime);
      log('close');
      resolve(result);
    };
    log('open');
    set([...overlays, { ...shape, id, host: host?.key, open: true, draw: () => content(close), dismiss: close }]);
  });
}

/** Closes what lies on top, unless only its content may; says whether there was anything. */
export function closeTopOverlay() {
  const top = overlays.findLast((overlay) => overlay.open);
  if (top?.dismissible !== false) top?.dismiss();
  return top !== undefined;
}

/** For `OverlayHost`: the latest host draws what is opened, within its own theme and providers. */
export function joinOverlays(key: object, onLog?: OverlayLog) {
  hosts = [...hosts, { key, onLog }];
  return () => {
    for (const overlay of overlays) if (overlay.host === key) overlay.dismiss();
    hosts = hosts.filter((host) => host.key !== key);
  };
}

export const currentOverlays = () => overlays;
export const watchOverlays = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};

/** What closes the overlay around the calling component; nothing on a page. */
export const OverlayClose = createContext<(() => void) | undefined>(undefined);
export const useCloseOverlay = () => use(OverlayClose);
