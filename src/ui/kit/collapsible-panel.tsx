// `CollapsiblePanel` unfolds its content while `open` is set. `onOpened` and `onClosed` are called after the animation.
import { type ReactNode, useEffect, useRef } from 'react';
import styles from './collapsible-panel.module.css';

type CollapsiblePanelProps = {
  open: boolean;
  /** For the `aria-controls` of the button that opens the panel. */
  id?: string;
  onOpened?: () => void;
  onClosed?: () => void;
  children: ReactNode;
};

export function CollapsiblePanel({ open, id, onOpened, onClosed, children }: CollapsiblePanelProps) {
  const panel = useRef<HTMLDivElement>(null);
  const transition = useRef({ open, onEnd: onOpened });
  useEffect(() => {
    transition.current.onEnd = open ? onOpened : onClosed;
  });
  useEffect(() => {
    if (transition.current.open === open) return;
    transition.current.open = open;
    let isLatest = true;
    // Without an animation, as with reduced motion, this resolves at once.
    void Promise.allSettled(panel.current?.getAnimations().map(({ finished }) => finished) ?? []).then(() => {
      if (isLatest) transition.current.onEnd?.();
    });
    return () => {
      isLatest = false;
    };
  }, [open]);
  return (
    <div ref={panel} id={id} className={styles.panel} data-open={open || undefined} inert={!open}>
      <div className={styles.content}>{children}</div>
    </div>
  );
}
