// `EntryButtons` let the user enter a game with a friend's code, or create one.
import { newGamePage } from '../../foundation/navigation/destinations';
import { useKitText, useText } from '../../l10n';
import { ActionButton } from '../../ui/kit/action-button';
import { KitButton } from '../../ui/kit/kit-button';
import { showSnackMessage } from '../../ui/kit/snacks';
import { DestinationLink } from '../../ui/shell/page-link';
import styles from './entry-buttons.module.css';

/** On a phone they fill a row. */
export function EntryButtons({ isWide }: { isWide: boolean }) {
  const t = useText();
  const kit = useKitText();
  // The dialog's code is imported at the press. The `catch` stands after the `then`, so it covers
  // a failed import as well as a failure of `enterWithCode` itself. The promise that goes back to
  // `ActionButton` is settled only when the entry has ended or the message was shown.
  const enterWithCode = () =>
    import('../game_entry')
      .then((entry) => entry.enterWithCode())
      .catch(() => showSnackMessage(kit('couldNotLoad'), 'failure'));
  // Both buttons switch together: icons and their own width when wide, no icons and half a row
  // each otherwise. The second is a link, as it only leads to a page.
  return (
    <>
      <ActionButton
        expanded={!isWide}
        className={isWide ? undefined : styles.half}
        variant="muted"
        icon={isWide ? 'enterCode' : undefined}
        label={t('enterWithCode')}
        onAction={enterWithCode}
      />
      <KitButton
        expanded={!isWide}
        className={isWide ? undefined : styles.half}
        icon={isWide ? 'createGame' : undefined}
        label={t('createGame')}
        link={<DestinationLink to={newGamePage} />}
      />
    </>
  );
}
