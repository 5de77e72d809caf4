// `TourPager` leads through the pages of a tour, one picture and one thought each.
import { type ReactNode, useState } from 'react';
import { useText } from '../../l10n';
import { logEvent } from '../../platform/analytics';
import { BarButton } from '../../ui/kit/bar-button';
import { KitButton } from '../../ui/kit/kit-button';
import { useCloseOverlay } from '../../ui/kit/overlays';
import { Pager } from '../../ui/kit/pager';
import { VisuallyHidden } from '../../ui/kit/visually-hidden';
import styles from './tour-pager.module.css';

export interface TourProps {
  /** For analytics, which show how far users read. */
  name: string;
  /**
   * Called by the button on the last page only; the close button closes the overlay without it.
   */
  onFinish: () => void;
}

interface TourPage {
  /**
   * Must differ within a tour, since a page is found again by the first match.
   */
  id: string;
  title: string;
  text: string;
  /**
   * Hidden from screen readers, so the title and the text have to say all that matters.
   */
  picture: ReactNode;
}

interface TourPagerProps extends TourProps {
  /** What the pages are about, for screen readers. */
  label: string;
  pages: readonly TourPage[];
  /** The button's label on the last page. */
  lastLabel?: string;
}

/**
 * The index is the one state that the button and the `Pager` share: the button raises it, the
 * `Pager` reports an id that is turned back into an index, and both are drawn from it.
 */
export function TourPager({ name, label, pages, lastLabel, onFinish }: TourPagerProps) {
  const t = useText();
  const [currentIndex, setCurrentIndex] = useState(0);
  const page = pages[currentIndex];
  // Of two pages, index 0 gives 0 >= 1, false, and index 1 gives true. An empty tour gives 0 >=
  // -1, so its button finishes at once.
  const isLast = currentIndex >= pages.length - 1;
  const log = (action: string) => logEvent(`${action}_modal`, { modal: name, action });
  const goOn = () => {
    if (isLast) {
      log('finish');
      return onFinish();
    }
    setCurrentIndex(currentIndex + 1);
    // `currentIndex` still has its old value in this call, so going from the first page to the
    // second logs `show_page_1_modal`.
    log(`show_page_${currentIndex + 1}`);
  };
  return (
    <div className={styles.tour}>
      <div className={styles.close} data-theme="dark">
        <BarButton icon="close" aria-label={t('close')} onPress={useCloseOverlay()} />
      </div>
      <Pager
        className={styles.pages}
        label={label}
        selected={page?.id}
        onChange={(id) => setCurrentIndex(pages.findIndex((one) => one.id === id))}
        pages={pages.map(({ id, title, text, picture }) => ({
          id,
          label: title,
          content: (
            <div className={styles.page}>
              <div className={styles.picture} data-theme="dark" aria-hidden="true">
                {picture}
              </div>
              <div className={styles.words}>
                <h2 className={styles.title}>{title}</h2>
                <p className={styles.text}>{text}</p>
              </div>
            </div>
          ),
        }))}
      />
      <footer className={styles.footer}>
        {currentIndex > 0 && <VisuallyHidden role="status">{page?.title}</VisuallyHidden>}
        <KitButton expanded label={isLast ? (lastLabel ?? t('close')) : t('next')} onPress={goOn} />
      </footer>
    </div>
  );
}
