// Lets users exclude themselves for some time.
import { useState } from 'react';
import { operate } from '../../foundation/store/use-store';
import { type AccountTextKey, useAccountText } from '../../l10n';
import { now } from '../../shared/clock';
import { monthsLater } from '../../shared/times';
import { SelectField } from '../../ui/kit/select-field';
import { ExclusionPage } from './exclusion-page';

const words = {
  action: 'suspendAccount',
  heading: 'suspendMyAccount',
  about: 'aboutSuspending',
  byMail: 'suspendByMail',
  warning: 'suspensionWarning',
  finalNotice: 'suspensionIsFinal',
  busy: 'suspendingAccount',
} as const;

/**
 * Months are strings because they are the values of the select field, and become numbers when the
 * request is made. An empty string can't be a period, as it stands for no choice.
 */
const periods: { months: string; label: AccountTextKey }[] = [
  { months: '6', label: 'sixMonths' },
  { months: '12', label: 'oneYear' },
  { months: '24', label: 'twoYears' },
  { months: '36', label: 'threeYears' },
];

export function SuspendAccountPage() {
  const t = useAccountText();
  // Starts without a choice, which keeps the button disabled through isReady. That matters because
  // Number('') is 0, so the suspension would end at the moment it began. The end date is worked
  // out when exclude runs, after the confirmation: choosing '6' and waiting in the dialog still
  // gives six months from the confirmation.
  const [months, setMonths] = useState('');
  return (
    <ExclusionPage
      words={words}
      exclude={() => operate('suspendAccount', { until: monthsLater(new Date(now()), Number(months)) })}
      leadsTo="zk/account-suspended"
      isReady={months !== ''}
    >
      <SelectField
        label={t('exclusionPeriod')}
        placeholder={t('selectAnOption')}
        options={periods.map((period) => ({ value: period.months, label: t(period.label) }))}
        value={months}
        onChange={setMonths}
      />
    </ExclusionPage>
  );
}
