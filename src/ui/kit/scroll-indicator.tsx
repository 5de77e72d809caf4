// `KitScrollIndicator` is a small scroll bar under a list that scrolls sideways.
import { type PointerEvent, type RefObject, useRef } from 'react';
import styles from './scroll-indicator.module.css';
import { useScrollListener } from './use-scroll-listener';

export function KitScrollIndicator({ list }: { list: RefObject<HTMLElement | null> }) {
  const track = useRef<HTMLDivElement>(null);
  useScrollListener(list, ({ scrollLeft, scrollWidth, clientWidth }) => {
    const scrollRange = scrollWidth - clientWidth;
    // Set without React, since it changes with every frame of a swipe; and in the next frame, or measuring the next list would force
    // another layout.
    requestAnimationFrame(() => {
      track.current?.style.setProperty('--share', String(clientWidth / scrollWidth));
      track.current?.style.setProperty('--at', String(scrollRange > 0 ? scrollLeft / scrollRange : 0));
      track.current?.toggleAttribute('data-idle', scrollRange <= 0);
    });
  });

  const drag = (event: PointerEvent<HTMLElement>) => {
    const thumb = event.currentTarget;
    const element = list.current;
    if (!element || !track.current || !thumb.hasPointerCapture(event.pointerId)) return;
    const thumbTravel = track.current.clientWidth - thumb.clientWidth;
    const scrollRange = element.scrollWidth - element.clientWidth;
    if (thumbTravel > 0)
      element.scrollTo({
        left: element.scrollLeft + (event.movementX * scrollRange) / thumbTravel,
        behavior: 'instant',
      });
  };
  /** While the thumb is dragged, the list doesn't snap to its items. */
  const setSnapType = (snap: 'none' | '') => {
    if (list.current) list.current.style.scrollSnapType = snap;
  };

  return (
    <div ref={track} className={styles.track} aria-hidden="true" data-idle>
      <div
        className={styles.thumb}
        onPointerDown={(event) => {
          event.currentTarget.setPointerCapture(event.pointerId);
          setSnapType('none');
        }}
        onPointerMove={drag}
        onLostPointerCapture={() => setSnapType('')}
      />
    </div>
  );
}
