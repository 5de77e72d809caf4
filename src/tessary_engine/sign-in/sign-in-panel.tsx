// The common parts of the sign-in pages: the heading above a form, and the links below it.
import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { appSettings } from '../../foundation/app-settings';
import { composeTitle } from '../../foundation/navigation/page-title';
import type { RouteName } from '../../foundation/navigation/routes';
import { useAccountText, useText } from '../../l10n';
import { BarButton } from '../../ui/kit/bar-button';
import { useDoubleTapGuard } from '../../ui/kit/double-tap';
import { BrandWordmark } from '../../ui/shell/logos';
import { recordPageChange } from '../../ui/shell/page-change';
import { PageLink } from '../../ui/shell/page-link';
import styles from './sign-in-panel.module.css';

interface SignInPanelProps {
  /** Names the page in the browser's tab. */
  title: string;
  /** Replaces the title in the heading, before the service's logo: "Login with your …". */
  lead?: string;
  intro?: ReactNode;
  /** For a close button, shown only if the account service is part of this app. */
  onClose?: () => void;
  children?: ReactNode;
}

const isEmbedded = appSettings.get('tessary.embedded', 'flag', false);

export function SignInPanel({ title, lead, intro, onClose, children }: SignInPanelProps) {
  const t = useText();
  useEffect(() => {
    document.title = composeTitle(title, appSettings.get('name', 'text'));
  }, [title]);
  useDoubleTapGuard(title);
  useLayoutEffect(() => void recordPageChange(title), [title]);
  const heading = useRef<HTMLHeadingElement>(null);
  useEffect(() => {
    // Keyboard and screen reader go on from here, unless a field already has the focus.
    if (document.activeElement === document.body) heading.current?.focus({ preventScroll: true });
  }, []);
  return (
    <section className={styles.panel}>
      {isEmbedded && onClose && (
        <div className={styles.close}>
          <BarButton icon="close" aria-label={t('close')} onPress={onClose} />
        </div>
      )}
      <h1 ref={heading} tabIndex={-1} className={styles.heading}>
        {lead ?? title} {lead && <BrandWordmark width={200} className={styles.brand} />}
      </h1>
      {intro && <p className={styles.intro}>{intro}</p>}
      {children}
    </section>
  );
}

/** Leads to another sign-in page. The question stands before the link. */
export const SignInLink = ({ to, question, children }: { to: RouteName; question?: string; children: ReactNode }) => (
  <p className={styles.linkLine}>
    {question}{' '}
    <PageLink to={to} className={styles.link}>
      {children}
    </PageLink>
  </p>
);

export function ReturnToLogin() {
  const t = useAccountText();
  return <SignInLink to="login">{t('returnToLogin')}</SignInLink>;
}
