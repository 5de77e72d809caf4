// `ModalPanel` is the frame of all that opens over the page with a title: dialogs, sheets, side panels and popovers. Its head and
// foot stay in sight while the rest scrolls. It takes the size of what holds it; a dialog in the middle of the window has its own.
import { type CSSProperties, type ReactNode, type RefObject, useLayoutEffect, useRef } from 'react';
import { classNames } from './class-names';
import { useDoubleTapGuard } from './double-tap';
import styles from './modal-panel.module.css';
import { ModalTopBar, type ModalTopBarProps } from './modal-top-bar';
import { useScrollListener } from './use-scroll-listener';

type ModalPanelProps = Omit<ModalTopBarProps, 'title'> & {
  /** Content without one heads itself: with a `<Heading slot="title">`, and with what closes it. */
  title?: string;
  children: ReactNode;
  /** The main action. */
  footer?: ReactNode;
  width?: number;
  /** As tall as its content when `auto`. */
  height?: number | 'auto';
  /** Off: a phone shows it as a panel too. */
  fullScreen?: boolean;
  /** Off: the content brings its own edges. */
  padded?: boolean;
  /** Which thing of a list is shown in its place: that is read from its top, and the list is found again where it was left. */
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
  const place = useRef(0);
  const isShown = useRef(false);
  useLayoutEffect(() => {
    const element = body.current;
    if (!element) return;
    const top = step ? 0 : place.current;
    if (top || isShown.current) element.scrollTop = top; // a new one is at its top, and would be laid out at once to find that out
    isShown.current = true;
    if (step) return;
    const follow = () => {
      place.current = element.scrollTop;
    };
    element.addEventListener('scroll', follow, { passive: true });
    return () => element.removeEventListener('scroll', follow);
  }, [body, step]);
}

/** Keys scroll what has the focus. Where there is nothing else to focus, as in a legend, that is the text. */
function letKeysScroll(body: HTMLElement) {
  const isLong = body.scrollHeight > body.clientHeight;
  if (!isLong || body.querySelector('a, button, input, select, textarea, [tabindex]'))
    return body.removeAttribute('tabindex');
  body.tabIndex = 0;
  if (document.activeElement === body.closest('[role="dialog"]')) body.focus({ preventScroll: true });
}
