// What stands around the account's own pages: the app's frame in the colours of the account service, with a way back to the game.
import type { ReactNode } from 'react';
import { useAccountText, useKitText } from '../../l10n';
import { appSettings } from '../../page/app-settings';
import { operate } from '../../page/use-store';
import { Icon } from '../../ui/kit/icon';
import { AppFrame } from '../../ui/shell/app-frame';
import { BrandWordmark } from '../../ui/shell/logos';
import { PageLink } from '../../ui/shell/page-link';
import { useOwesVerification } from '../account-state';
import styles from './account-frame.module.css';

export const AccountFrame = ({ children }: { children: ReactNode }) => (
  <AppFrame exit="index" className="account-theme">
    <BackToApp />
    {children}
  </AppFrame>
);

/** Who still has to prove who they are can't go back to the game: they can only leave. */
function BackToApp() {
  const [t, kit] = [useAccountText(), useKitText()];
  const owesVerification = useOwesVerification();
  return (
    <div className={styles.strip}>
      {owesVerification ? (
        <button
          type="button"
          className={styles.way}
          onClick={() => void operate('signOut', { unregistersDevice: true })}
        >
          {kit('logout')}
        </button>
      ) : (
        <PageLink to="index" className={styles.way}>
          <Icon name="back" size={20} />
          {t('returnTo', { app: appSettings.get('name', 'text') })}
        </PageLink>
      )}
      <BrandWordmark width={76} className={styles.brand} />
    </div>
  );
}
