// The frame of the account's pages: that of the app in the colours of the account service, with a link back to the game.
import { Fragment, type ReactNode, useEffect } from 'react';
import { appSettings } from '../../foundation/app-settings';
import { signOut } from '../../foundation/sign-out';
import { useSession } from '../../foundation/store/session';
import { operate, useModel } from '../../foundation/store/use-store';
import { useAccountText, useFormat, useKitText } from '../../l10n';
import { Icon } from '../../ui/kit/icon';
import { AppFrame } from '../../ui/shell/app-frame';
import { BrandWordmark } from '../../ui/shell/logos';
import { useAccountMenu } from '../../ui/shell/menu';
import { MenuControl } from '../../ui/shell/menu-control';
import { PageLink } from '../../ui/shell/page-link';
import { useNeedsVerification } from '../account-state';
import styles from './account-frame.module.css';

/** When another tab signs in another user, the page starts anew, without what was typed or fetched there. */
export function AccountFrame({ children }: { children: ReactNode }) {
  const { userId, needsSignIn } = useSession() ?? {};
  useEffect(() => {
    if (needsSignIn) void operate('endSession', null); // the user signs in again, and comes back
  }, [needsSignIn]);
  return (
    <AppFrame exit="index" className="account-theme">
      <Strip />
      <Fragment key={userId}>{children}</Fragment>
    </AppFrame>
  );
}

/** A user who has to verify the account first can't go back to the game, only sign out. */
function Strip() {
  const kit = useKitText();
  const needsVerification = useNeedsVerification();
  return (
    <div className={styles.strip}>
      {needsVerification ? (
        <button type="button" className={styles.exit} onClick={() => void signOut()}>
          {kit('logout')}
        </button>
      ) : (
        <GameLinkAndMenu />
      )}
      <BrandWordmark width={76} className={styles.brand} />
    </div>
  );
}

function GameLinkAndMenu() {
  const [t, kit] = [useAccountText(), useKitText()];
  const [payments, settings] = useAccountMenu();
  const { formatBalance } = useFormat();
  const balance = useModel('account', null).model?.balance;
  return (
    <>
      <PageLink to="index" className={styles.exit}>
        <Icon name="back" size={20} />
        {t('returnTo', { app: appSettings.get('name', 'text') })}
      </PageLink>
      <nav className={styles.menu} aria-label={kit('menu')}>
        {[...payments, settings].map((item) => (
          <MenuControl key={item.label} item={item} className={styles.section}>
            {item.label}
          </MenuControl>
        ))}
      </nav>
      <span className={styles.balance}>
        {t('balance')} <strong>{formatBalance(balance)}</strong>
      </span>
    </>
  );
}
