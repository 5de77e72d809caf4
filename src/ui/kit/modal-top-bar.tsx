// `ModalTopBar` has the title of a panel or sheet, a close button, and a search that opens in place of the title.
import { type ReactNode, useState } from 'react';
import { Heading } from 'react-aria-components/Heading';
import { useKitText, useText } from '../../l10n';
import { BarButton } from './bar-button';
import { classNames } from './class-names';
import styles from './modal-top-bar.module.css';
import { useBackInOverlay, useCloseOverlay } from './overlays';
import { SearchField, type SearchFieldProps } from './search-field';

export type ModalTopBarProps = {
  title: string;
  /** Goes back within the panel: called by a button before the title, and by the browser's or phone's "back". */
  onBack?: () => void;
  /** Shown between title and close button. */
  actions?: ReactNode;
  search?: Pick<SearchFieldProps, 'query' | 'onQuery' | 'placeholder'>;
  /** By default, closes the overlay around the bar. */
  onClose?: () => void;
  className?: string;
};

export function ModalTopBar({ title, onBack, actions, search, onClose, className }: ModalTopBarProps) {
  const t = useText();
  const kit = useKitText();
  const closeOverlay = useCloseOverlay();
  const [searching, setSearching] = useState(false);
  const setSearchOpen = (open: boolean) => {
    search?.onQuery('');
    setSearching(open);
  };
  useBackInOverlay(searching ? () => setSearchOpen(false) : onBack);
  if (search && searching) {
    return (
      <header className={classNames(styles.bar, className)}>
        <BarButton icon="back" aria-label={kit('closeSearch')} onPress={() => setSearchOpen(false)} />
        <SearchField {...search} bare autoFocus className={styles.title} />
      </header>
    );
  }
  return (
    <header className={classNames(styles.bar, className)}>
      {onBack && <BarButton icon="back" aria-label={kit('back')} onPress={onBack} />}
      <Heading ref={nameDialog} slot="title" level={2} dir="auto" className={styles.title}>
        {title}
      </Heading>
      {search && <BarButton icon="search" aria-label={kit('search')} onPress={() => setSearchOpen(true)} />}
      {actions}
      <BarButton icon="close" aria-label={t('close')} onPress={onClose ?? closeOverlay} />
    </header>
  );
}

/** React Aria looks for a dialog's title when it opens. If the content is loaded later, the dialog gets its name here. */
function nameDialog(heading: HTMLHeadingElement | null) {
  const dialog = heading?.closest('[role="dialog"]:not([aria-labelledby])');
  dialog?.setAttribute('aria-label', heading?.textContent ?? '');
}
