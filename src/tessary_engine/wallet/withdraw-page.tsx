// Withdraws money from the balance, in three steps with a summary.
import type { ReactNode } from 'react';
import { useModel } from '../../foundation/store/use-store';
import { useAccountText, useFormat, useText } from '../../l10n';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { showInfoDialog } from '../../ui/kit/confirm-dialog';
import { InfoBox } from '../../ui/kit/info-box';
import { KitButton } from '../../ui/kit/kit-button';
import { useStepFocus } from '../../ui/kit/lost-focus';
import { Panel } from '../../ui/kit/panel';
import { LoadingState } from '../../ui/kit/states';
import { PageScaffold } from '../../ui/shell/page-scaffold';
import { FormView } from '../form/form-view';
import { forms } from '../forms';
import { PayoutStep } from './payout-step';
import { useWithdrawal, type Withdrawal } from './use-withdrawal';
import styles from './withdraw-page.module.css';
import { WithdrawStepper } from './withdraw-stepper';
import { WithdrawSummary } from './withdraw-summary';

/**
 * Leads through amount, payout and code, with the current step chosen by useWithdrawal and not by
 * this page. That hook is called once here and its object is passed to each step, so typed values
 * survive while the step components come and go. A step reports back only through that object,
 * which then yields the next step to show. The summary is built once and placed by window width,
 * either inside the step or beside it.
 */
export interface StepProps {
  withdrawal: Withdrawal;
  /** The summary, in a narrow window: between the fields and the button. */
  children: ReactNode;
}

/**
 * The keys are the values of Step, and each component takes StepProps, so the page can render
 * whichever one applies without a further case.
 */
const steps = { 1: AmountStep, 2: PayoutStep, 3: CodeStep };

export function WithdrawPage() {
  const t = useText();
  const isWide = useBreakpoint() >= 768;
  const withdrawal = useWithdrawal();
  const { isLoaded, step, method, pending } = withdrawal;
  // Includes the method because choosing one swaps the list for a form within step 2: the value
  // goes from "2 undefined" to "2 bank-account". It stays undefined until the session is loaded.
  const stepElement = useStepFocus<HTMLDivElement>(isLoaded ? `${step} ${method?.id}` : undefined);
  const balance = useModel('account', null).model?.balance ?? 0;
  const CurrentStep = steps[step];
  // While it is uncertain whether the money was withdrawn, so is the balance.
  const summary = !pending?.isUncertain && <WithdrawSummary balance={balance} amount={withdrawal.amount} />;
  return (
    <PageScaffold title={t('withdraw')}>
      <div className={styles.page}>
        <div ref={stepElement} className={styles.step}>
          <WithdrawStepper step={step} onStep={withdrawal.goTo} />
          <Panel>
            {isLoaded ? (
              <CurrentStep key={step} withdrawal={withdrawal}>
                {!isWide && summary}
              </CurrentStep>
            ) : (
              <LoadingState />
            )}
          </Panel>
        </div>
        {isWide && summary}
      </div>
    </PageScaffold>
  );
}

/**
 * Submitting sends nothing yet: it clears the last refusal and opens the second step, while amount
 * and password wait in the withdrawal. If the later request is refused because of either, the user
 * lands here again, with the typed values and that error.
 */
function AmountStep({ withdrawal, children }: StepProps) {
  const t = useAccountText();
  return (
    <FormView
      form={forms.withdrawalAmount}
      action={t('continue')}
      initialValues={withdrawal.typed.amount}
      onType={(amount) => withdrawal.changeValues({ amount })}
      initialError={withdrawal.refusalError}
      onSubmit={withdrawal.acceptAmount}
    >
      {children}
    </FormView>
  );
}

function CodeStep({ withdrawal, children }: StepProps) {
  const [t, app] = [useAccountText(), useText()];
  const { formatSignedDollars } = useFormat();
  // While the outcome is uncertain goTo is undefined, which also removes the button for beginning
  // anew.
  const { pending, amount, goTo } = withdrawal;
  // Uncertainty is tested first, so its notice wins over the one about a sent code. The last
  // notice is for a pending withdrawal that is neither uncertain nor marked as requested.
  return (
    <div className={styles.code}>
      <div tabIndex={-1}>
        {pending?.isUncertain ? (
          <InfoBox tone="negative">{t('withdrawalUncertain', { amount: formatSignedDollars(amount) })}</InfoBox>
        ) : pending?.isRequested ? (
          <p>{t('codeWasSent')}</p>
        ) : (
          <InfoBox tone="warning">{t('codeMayBeSent')}</InfoBox>
        )}
      </div>
      <FormView
        form={forms.withdrawalCode}
        action={app('withdraw')}
        onSubmit={async (code) => {
          // The amount shown afterwards is the one this returns, not the one typed. An error that
          // the service did answer with is thrown on to the form.
          const paid = await withdrawal.confirm(code);
          // Without a known amount, or after a change of user, no success may be announced.
          if (paid === undefined) return;
          // Not awaited, so the submission ends without waiting for the dialog to be closed.
          void showInfoDialog({
            title: app('withdrawalRequestSuccessful'),
            message: (
              <>
                <p>{t('withdrawalSubmitted', { amount: formatSignedDollars(paid) })}</p>
                <p>{t('withdrawalTakesDays')}</p>
                <p>{t('thanksForUsing')}</p>
              </>
            ),
            outlivesPage: true,
          });
        }}
      >
        {children}
      </FormView>
      {goTo && <KitButton kind="text" expanded label={t('beginWithdrawalAnew')} onPress={() => goTo(1)} />}
    </div>
  );
}
