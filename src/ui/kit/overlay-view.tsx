// `OverlayView` renders one overlay. It keeps the focus inside and returns it afterwards, and closes, if dismissible, on Escape, on a tap
// outside and on a phone's back gesture.
import { type MouseEvent, memo, type ReactNode, useEffect, useRef, useState } from 'react';
import { Dialog } from 'react-aria-components/Dialog';
import { Modal, ModalOverlay } from 'react-aria-components/Modal';
import { Popover } from 'react-aria-components/Popover';
import { useBreakpoint } from './breakpoints';
import { classNames } from './class-names';
import { isWithinDoubleTap } from './double-tap';
import { rememberFocus } from './lost-focus';
import styles from './overlay-view.module.css';
import { type Overlay, ThisOverlay } from './overlays';
import { markRoot } from './root-mark';

type OverlayViewProps = { overlay: Overlay; className?: string; onMounted: (id: number) => void };

export const OverlayView = memo(function OverlayView({ overlay, className, onMounted }: OverlayViewProps) {
  const isAnchored = useBreakpoint() >= 768 && overlay.kind === 'popover';
  const kind = overlay.kind === 'popover' && !isAnchored ? 'sheet' : overlay.kind;
  const isOpenSheet = overlay.open && kind === 'sheet'; // while it closes, messages appear at the lower edge again
  useEffect(() => (isOpenSheet ? markRoot('data-sheet') : undefined), [isOpenSheet]);
  useBackGesture(overlay);
  useEffect(() => onMounted(overlay.id), [onMounted, overlay.id]);
  const [restoreFocus] = useState(rememberFocus);
  useEffect(() => restoreFocus, [restoreFocus]); // the button that opened the overlay may be gone, as with the card of a game
  const [openedAt] = useState(() => performance.now());
  const hasJustOpened = (tap?: Event) => isWithinDoubleTap(openedAt, tap);
  const ignoreSecondTap = (event: MouseEvent) => {
    if (event.detail > 1 && hasJustOpened(event.nativeEvent)) event.stopPropagation();
  };
  /** Rendered only once: a long list would be slow to render again when the overlay closes. */
  const [innerContent] = useState(() => {
    const view = overlay.render();
    return <ThisOverlay value={overlay}>{overlay.screen ? overlay.screen.provide(view) : view}</ThisOverlay>;
  });
  const content = (
    <Dialog className={styles.dialog} aria-label={overlay.label}>
      {innerContent}
    </Dialog>
  );
  return isAnchored ? (
    <AnchoredPopover overlay={overlay} className={className}>
      {content}
    </AnchoredPopover>
  ) : (
    <ModalOverlay
      className={classNames(styles.backdrop, className)}
      data-kind={kind}
      isOpen={overlay.open}
      isDismissable={overlay.dismissible ?? true}
      shouldCloseOnInteractOutside={() => !hasJustOpened()}
      onClickCapture={ignoreSecondTap}
      isKeyboardDismissDisabled={overlay.dismissible === false}
      onOpenChange={() => overlay.dismiss()}
    >
      <Modal className={styles.holder}>{content}</Modal>
    </ModalOverlay>
  );
});

function AnchoredPopover({
  overlay,
  className,
  children,
}: Omit<OverlayViewProps, 'onMounted'> & { children: ReactNode }) {
  const anchor = useRef(overlay.anchor ?? null);
  const width = overlay.width === 'anchor' ? anchor.current?.getBoundingClientRect().width : overlay.width;
  return (
    <Popover
      className={classNames(styles.popover, className)}
      triggerRef={anchor}
      placement={overlay.placement ?? 'bottom start'}
      offset={6}
      isOpen={overlay.open}
      onOpenChange={() => overlay.dismiss()}
      style={width ? { width } : undefined}
    >
      {children}
    </Popover>
  );
}

/** In browsers with `CloseWatcher`, a phone's back gesture closes the overlay, not the page. */
function useBackGesture({ open, dismissible = true, dismiss, stepBack }: Overlay) {
  useEffect(() => {
    if (!open || !dismissible || !('CloseWatcher' in window)) return;
    const watcher = new CloseWatcher();
    watcher.oncancel = (event) => {
      if (event.cancelable && stepBack()) event.preventDefault();
    };
    watcher.onclose = dismiss;
    return () => watcher.destroy();
  }, [open, dismissible, dismiss, stepBack]);
}
