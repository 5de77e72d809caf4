// `ModalPanel` is the frame of most overlays with a title: dialogs, sheets, side panels and popovers. Its top bar and footer stay
// visible while the rest scrolls. `width` and `height` only apply to a dialog in the middle of the window.
import { type CSSProperties, type ReactNode, type RefObject, useLayoutEffect, useRef } from 'react';
import { classNames } from './class-names';
import { useDoubleTapGuard } from './double-tap';
import styles from './modal-panel.module.css';
import { ModalTopBar, type ModalTopBarProps } from './modal-top-bar';
import { useScrollListener } from './use-scroll-listener';

type ModalPanelProps = Omit<ModalTopBarProps, 'title'> & {
  /** Without it there is no top bar: the content needs a `<Heading slot="title">` and a close button. */
  title?: string;
  children: ReactNode;
  /** The main action. */
  footer?: ReactNode;
  width?: number;
  /** As tall as its content when `auto`. */
  height?: number | 'auto';
  /** True by default: on a phone, a dialog fills the screen. */
  fullScreen?: boolean;
  /** True by default. False if the content has its own padding. */
  padded?: boolean;
  /** Names the view that is shown instead of a list: it starts at its top, and the list keeps its scroll position. */
  step?: string;
};

export function ModalPanel(props: ModalPanelProps) {
  const { title, children, footer, width = 714, height = 528, fullScreen = true, padded = true, step, ...rest } = props;
  const { className, ...bar } = rest;
  const size = { '--width': `${width}px`, '--height': height === 'auto' ? height : `${height}px` } as CSSProperties;
  const body = useRef<HTMLDivElement>(null);
  useScrollListener(body, letKeysScroll);
  useListScroll(body, step);
  useDoubleTapGuard(step);
  return (
    <div className={classNames(styles.panel, className)} style={size} data-full-screen={fullScreen || undefined}>
      {title !== undefined && <ModalTopBar {...bar} title={title} />}
      <div ref={body} className={styles.body} data-padded={padded || undefined}>
        {children}
      </div>
      {footer && <footer className={styles.footer}>{footer}</footer>}
    </div>
  );
}

function useListScroll(body: RefObject<HTMLElement | null>, step: string | undefined) {
  const listPosition = useRef(0);
  const isShown = useRef(false);
  useLayoutEffect(() => {
    const element = body.current;
    if (!element) return;
    const top = step ? 0 : listPosition.current;
    if (top || isShown.current) element.scrollTop = top; // a new panel is at its top, and setting `scrollTop` would force a layout
    isShown.current = true;
    if (step) return;
    const follow = () => {
      listPosition.current = element.scrollTop;
    };
    element.addEventListener('scroll', follow, { passive: true });
    return () => element.removeEventListener('scroll', follow);
  }, [body, step]);
}

/** Keys only scroll what has the focus, so a long text without controls, such as a legend, can have it. */
function letKeysScroll(body: HTMLElement) {
  const isLong = body.scrollHeight > body.clientHeight;
  if (!isLong || body.querySelector('a, button, input, select, textarea, [tabindex]'))
    return body.removeAttribute('tabindex');
  body.tabIndex = 0;
  if (document.activeElement === body.closest('[role="dialog"]')) body.focus({ preventScroll: true });
}
