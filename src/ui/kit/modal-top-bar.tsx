// `ModalTopBar` heads a panel or sheet: its title, what closes it, and a search that takes the title's place when asked for.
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
  /** Leads back within the panel, as does the browser's or the phone's "back"; stands before the title. */
  onBack?: () => void;
  /** Stands between title and close button: a few icon buttons, each a `BarButton`. */
  actions?: ReactNode;
  search?: Pick<SearchFieldProps, 'query' | 'onQuery' | 'placeholder'>;
  /** Closes the overlay around it when left out. */
  onClose?: () => void;
  className?: string;
};

export function ModalTopBar({ title, onBack, actions, search, onClose, className }: ModalTopBarProps) {
  const t = useText();
  const kit = useKitText();
  const closeOverlay = useCloseOverlay();
  const [searching, setSearching] = useState(false);
  const setOpen = (open: boolean) => {
    search?.onQuery('');
    setSearching(open);
  };
  useBackInOverlay(searching ? () => setOpen(false) : onBack);
  if (search && searching) {
    return (
      <header className={classNames(styles.bar, className)}>
        <BarButton icon="back" aria-label={kit('closeSearch')} onPress={() => setOpen(false)} />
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
      {search && <BarButton icon="search" aria-label={kit('search')} onPress={() => setOpen(true)} />}
      {actions}
      <BarButton icon="close" aria-label={t('close')} onPress={onClose ?? closeOverlay} />
    </header>
  );
}

/** A dialog looks for its title when it opens. One whose content is still on its way is named once that has come. */
function nameDialog(heading: HTMLHeadingElement | null) {
  const dialog = heading?.closest('[role="dialog"]:not([aria-labelledby])');
  dialog?.setAttribute('aria-label', heading?.textContent ?? '');
}
