// Closes or suspends the account, after showing the consequences and asking for confirmation. Once the service has agreed, the user
// is signed out, whatever page is open by then.
import { type ReactNode, useEffect, useState } from 'react';
import { appSettings } from '../../foundation/app-settings';
import { navigate } from '../../foundation/navigation/navigation';
import type { RouteName } from '../../foundation/navigation/routes';
import { currentSession } from '../../foundation/store/session';
import { useModel } from '../../foundation/store/use-store';
import { type AccountTextKey, useAccountText, useFormat, useText } from '../../l10n';
import { showConfirmDialog } from '../../ui/kit/confirm-dialog';
import { InfoBox } from '../../ui/kit/info-box';
import { KitButton } from '../../ui/kit/kit-button';
import { showAppModal } from '../../ui/kit/overlays';
import { Panel } from '../../ui/kit/panel';
import { LoadingState } from '../../ui/kit/states';
import { PageLink } from '../../ui/shell/page-link';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { MIN_WITHDRAWAL } from '../forms';
import styles from './exclusion-page.module.css';

/**
 * The Record in the props requires a text for every one of these, so a caller that leaves one out
 * doesn't compile.
 */
type Words = 'action' | 'heading' | 'about' | 'byMail' | 'warning' | 'finalNotice' | 'busy';

interface ExclusionPageProps {
  words: Record<Words, AccountTextKey>;
  /**
   * Runs after the user has confirmed. It must reject on failure, since a rejection is what brings
   * up the error notice; the resolved value is ignored.
   */
  exclude: () => Promise<unknown>;
  /** The page that explains why the user can't sign in. */
  leadsTo: RouteName;
  /** False until the user has chosen for how long. */
  isReady?: boolean;
  /** The field for the length of a suspension. */
  children?: ReactNode;
}

/**
 * Optional: without an address in the settings, the paragraph about closing or suspending by mail
 * is left out.
 */
const email = appSettings.find('tessary.email', 'text');
/**
 * When set, the confirmation can't be dismissed and has to be answered with one of its buttons.
 */
const isEmbedded = appSettings.get('tessary.embedded', 'flag', false);

/**
 * Closing an account passes neither isReady nor children, so its button waits for the balance
 * alone. A suspension also waits for a chosen period.
 */
export function ExclusionPage({ words, exclude, leadsTo, isReady = true, children }: ExclusionPageProps) {
  const [t, app] = [useAccountText(), useText()];
  const [isBusy, setBusy] = useState(false);
  const [hasFailed, setFailed] = useState(false);
  const isBalanceLoaded = useModel('account', null).status !== 'loading'; // the question names what would be lost

  // Asks first, then starts the request, blocks the screen while it runs and finally either leaves
  // or reports the failure. Nothing on the page changes until the user has agreed.
  const submit = async () => {
    const isSure = await showConfirmDialog({
      title: t('importantNotice'),
      message: (
        <>
          <MoneyLeft />
          <p>{t(words.warning)}</p>
          <p>{t(words.finalNotice)}</p>
        </>
      ),
      confirmLabel: t(words.action),
      cancelLabel: app('close'),
      dismissible: !isEmbedded,
    });
    if (!isSure) return;
    // Clears the notice of an earlier attempt, so it doesn't stand beside the new one.
    setFailed(false);
    setBusy(true);
    // The request starts once, and its promise is shared by the modal and the await below. Calling
    // exclude again for either would send it twice.
    const work = exclude();
    showBlockingProgressModal(t(words.busy), work);
    try {
      await work;
      // By now the session should have ended. If there is a user in it, such as one who has signed
      // in meanwhile, that user isn't sent to a page about someone else's account.
      if (!currentSession()?.userId) await navigate(leadsTo);
    } catch {
      setFailed(true);
    } finally {
      setBusy(false);
    }
  };

  return (
    <PageScaffold title={t(words.action)}>
      <Panel className={styles.page}>
        <h2 className={styles.heading}>{t(words.heading)}</h2>
        <div className={styles.columns}>
          <div className={styles.notice}>
            <p>{t(words.about)}</p>
            {email && (
              <p>
                {t(words.byMail)} <a href={`mailto:${email}`}>{email}</a>
              </p>
            )}
          </div>
          {children}
        </div>
        {hasFailed && <InfoBox tone="negative">{t('notExcluded')}</InfoBox>}
        <KitButton
          size="lg"
          className={styles.action}
          label={t(isBusy ? words.busy : words.action)}
          busy={isBusy}
          enabled={isReady && isBalanceLoaded}
          onPress={() => void submit()}
        />
      </Panel>
    </PageScaffold>
  );
}

/** Names the balance, which a closed or suspended account can't withdraw. */
function MoneyLeft() {
  const t = useAccountText();
  const { formatBalance } = useFormat();
  // A balance that is missing counts as 0, and the next line then shows nothing, just as for a
  // negative one.
  const balance = useModel('account', null).model?.balance ?? 0;
  if (balance <= 0) return null;
  // The balance is in hundredths of a dollar and the minimum in dollars, hence the factor: 10 *
  // 100 = 1000. With 999 the user sees the amount but no button, with 1000 also the link to
  // withdraw.
  return (
    <div className={styles.money}>
      <strong>{t('moneyLeft', { amount: formatBalance(balance) })}</strong>
      {balance >= MIN_WITHDRAWAL * 100 && (
        <KitButton kind="outlined" label={t('withdrawFirst')} link={<PageLink to="zk/withdraw" />} />
      )}
    </div>
  );
}

/**
 * The modal can't be dismissed by the user; it goes when the work settles. Its own promise is
 * dropped, as submit waits for the work itself.
 */
const showBlockingProgressModal = (label: string, work: Promise<unknown>) =>
  void showAppModal((close) => <Progress label={label} work={work} onEnd={close} />, { dismissible: false, label });

function Progress({ label, work, onEnd }: { label: string; work: Promise<unknown>; onEnd: () => void }) {
  useEffect(() => {
    // Closes the modal on success and failure alike. Passing onEnd twice also handles the
    // rejection on this branch, while submit reports it to the user.
    work.then(onEnd, onEnd);
  }, [work, onEnd]);
  return (
    <Panel>
      <LoadingState label={label} />
    </Panel>
  );
}
