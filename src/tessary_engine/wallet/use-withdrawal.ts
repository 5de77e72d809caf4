// A withdrawal on its way: an amount, then a way to be paid, then the code from the mail. What was typed survives a step back;
// passwords and account numbers are gone with the page. The code is awaited whatever becomes of the page, and in every tab.
import { useState } from 'react';
import { useStepBack } from '../../foundation/back';
import { useLeaveGuard } from '../../foundation/leave-guard';
import { currentSession, useSession } from '../../foundation/session';
import { operate } from '../../foundation/use-store';
import { useAccountText, useFormat } from '../../l10n';
import { isUnanswered, RequestException } from '../../shared/errors';
import { parseAmount } from '../../shared/money';
import type { OpenWithdrawal } from '../../shared/session-info';
import { showConfirmDialog } from '../../ui/kit/confirm-dialog';
import { emptyValues, type FormValues } from '../form/form';
import { forms } from '../forms';
import type { Payout, PayoutMethod } from './payout-methods';

export type Step = 1 | 2 | 3;

interface Typed {
  amount: FormValues<typeof forms.withdrawalAmount>;
  /** What the chosen method asks for. */
  details: FormValues;
}

const nothing = { amount: emptyValues(forms.withdrawalAmount), details: {} } as Typed;

const isAboutAmount = (error: unknown) =>
  error instanceof RequestException && ('amount' in error.errors || 'password' in error.errors);

export function useWithdrawal() {
  const t = useAccountText();
  const { separators } = useFormat();
  const known = useSession()?.withdrawal;
  /** As long as something is on its way, the page stays as it is: nothing can be changed, nor sent again. */
  const [frozen, setFrozen] = useState<{ last: OpenWithdrawal | null | undefined }>();
  const isSending = frozen !== undefined;
  const last = frozen ? frozen.last : known;
  /** Its code counts no more once the user sends another request. */
  const [isReplaced, setReplaced] = useState(false);
  const [isAtPayout, setAtPayout] = useState(false);
  const [typed, setTyped] = useState(nothing);
  const [method, setMethod] = useState<PayoutMethod>();
  const [refused, setRefused] = useState<unknown>();

  const [earlier, setEarlier] = useState(last);
  if (last !== earlier) {
    setEarlier(last);
    if (!last) {
      // It is withdrawn, perhaps from another tab: the next one begins anew.
      setTyped(nothing);
      setMethod(undefined);
      setAtPayout(false);
    }
  }

  const isUncertain = last?.isUncertain === true;
  const pending = isUncertain || !isReplaced ? last : undefined;
  const step: Step = pending ? 3 : isAtPayout ? 2 : 1;
  const hasTyped = typed.amount.amount !== '';
  const amount = parseAmount(typed.amount.amount, separators);
  const isSent = last?.amount === amount;

  const send = async <Result>(work: Promise<Result>): Promise<Result> => {
    setFrozen({ last });
    return work.finally(() => setFrozen(undefined));
  };

  const goTo = (next: 1 | 2) => {
    if (isSending) return;
    setReplaced(true);
    setAtPayout(next === 2 && hasTyped); // after a reload nothing is left to go back to
  };
  /** What may have been withdrawn isn't begun again: only the next try with its code tells. */
  const canGoBack = step > 1 && !isUncertain;
  useStepBack((canGoBack && hasTyped) || isSending ? () => goTo(step === 3 ? 2 : 1) : undefined);

  const hasDetails = method !== undefined && Object.values(typed.details).some(Boolean);
  useLeaveGuard(hasDetails && step < 3 && !isSending && !isSent, () =>
    showConfirmDialog({
      title: t('withdrawalNotSent'),
      message: t('leaveWithoutWithdrawal'),
      confirmLabel: t('leave'),
      cancelLabel: t('stay'),
    }),
  );

  return {
    isKnown: known !== undefined,
    step,
    goTo: canGoBack ? goTo : undefined,
    amount: step === 3 ? pending?.amount : amount,
    typed,
    changeValues: (values: Partial<Typed>) => setTyped((last) => ({ ...last, ...values })),
    method,
    choose(next: PayoutMethod | undefined) {
      if (isSending) return;
      setMethod(next);
      if (next) setTyped((last) => ({ ...last, details: nothing.details }));
    },
    /** Why the amount or the password was refused once all had been sent. */
    refused,
    /** Whose code is awaited. */
    pending,

    async acceptAmount() {
      setRefused(undefined);
      setAtPayout(true);
    },

    async request(payout: Payout, details: FormValues, accountName?: string) {
      try {
        await send(payout.request(details, { amount: amount ?? 0, password: typed.amount.password, accountName }));
        setReplaced(false);
      } catch (error) {
        if (!isAboutAmount(error)) throw error;
        setRefused(error);
        setAtPayout(false);
      }
    },

    /** Gives what has left the account; nothing while nobody knows that, or when somebody else is signed in by then. */
    async confirm({ verification_code: code }: FormValues<typeof forms.withdrawalCode>): Promise<number | undefined> {
      const userId = currentSession()?.userId;
      const paid = await send(operate('verifyWithdrawal', { code })).catch((error: unknown) => {
        if (!isUnanswered(error)) throw error;
        return undefined;
      });
      return currentSession()?.userId === userId ? paid : undefined;
    },
  };
}

export type Withdrawal = ReturnType<typeof useWithdrawal>;
