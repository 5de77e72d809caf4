// The second step of a withdrawal: a way to be paid, then its details.
import { useModel } from '../../foundation/store/use-store';
import { type AccountText, useAccountText, useText } from '../../l10n';
import { Icon } from '../../ui/kit/icon';
import { KitButton } from '../../ui/kit/kit-button';
import { RadioGroup, type RadioOption } from '../../ui/kit/radio-group';
import { FormView } from '../form/form-view';
import { type Payout, type PayoutMethod, payoutMethods } from './payout-methods';
import styles from './payout-step.module.css';
import type { StepProps } from './withdraw-page';

/**
 * Offers the ways to be paid until one that has a payout is chosen, then shows that payout's form
 * under a line that cancels the choice. The choice and the typed values live in the withdrawal
 * object, so this code keeps no state and only branches on it: choosing a method leads to its
 * form, choosing undefined leads back to the list. Submitting hands the payout, the form's values
 * and the account name to the withdrawal, which adds the amount and password of the first step.
 */
const optionOf = ({ id, label, caption, payout }: PayoutMethod, t: AccountText): RadioOption => ({
  value: id,
  label: t(label),
  detail: [caption && t(caption), !payout && t('methodComingSoon')].filter(Boolean).join(' · '),
  enabled: payout !== undefined,
});

export function PayoutStep({ withdrawal, children }: StepProps) {
  const t = useAccountText();
  const { method, choose } = withdrawal;
  // Tests the payout and not just the method, so a method without one leaves the list on screen,
  // and the code below can rely on a payout.
  if (!method?.payout) {
    return (
      <>
        <RadioGroup
          label={t('payoutMethod')}
          className={styles.methods}
          options={payoutMethods.map((one) => optionOf(one, t))}
          value={undefined}
          onChange={(id) => choose(payoutMethods.find((one) => one.id === id))}
        />
        {children}
      </>
    );
  }
  return (
    <div className={styles.details}>
      <ChosenMethod method={method} onCancel={() => choose(undefined)} />
      <PayoutDetails withdrawal={withdrawal} payout={method.payout}>
        {children}
      </PayoutDetails>
    </div>
  );
}

function ChosenMethod({ method, onCancel }: { method: PayoutMethod; onCancel: () => void }) {
  const [t, app] = [useAccountText(), useText()];
  return (
    <div className={styles.chosen}>
      <Icon name="selected" size={20} />
      <strong>{t(method.label)}</strong>
      <KitButton kind="text" variant="dark" label={app('cancel')} onPress={onCancel} />
    </div>
  );
}

function PayoutDetails({ withdrawal, payout, children }: StepProps & { payout: Payout }) {
  const app = useText();
  const account = useModel('account', null).model;
  // Leaves out a missing name, so "Ada" without a last name gives "Ada" with no trailing space.
  // While the account isn't loaded this stays undefined, and the bank payout then takes the name
  // typed in its form.
  const accountName = account && [account.firstName, account.lastName].filter(Boolean).join(' ');
  // A refused amount or password doesn't reach this form as an error: the withdrawal catches it
  // and returns to the first step. Other errors are thrown on to the form.
  return (
    <FormView
      form={payout.form}
      action={app('withdraw')}
      initialValues={withdrawal.typed.details}
      onType={(details) => withdrawal.changeValues({ details })}
      accountName={accountName}
      onSubmit={(details) => withdrawal.request(payout, details, accountName)}
    >
      {children}
    </FormView>
  );
}
