// A withdrawal on its way: an amount, then a way to be paid, then the code from the mail. What was typed survives a step back;
// passwords and account numbers are gone with the page.
import { useState } from 'react';
import type { PendingWithdrawal } from '../../data/operations/wallet-operations';
import { useLeaveGuard } from '../../foundation/leave-guard';
import { notePlace, pageExtra, setExtra, useExtra } from '../../foundation/navigation';
import { currentSession } from '../../foundation/session';
import { useStepBack } from '../../foundation/step-back';
import { operate } from '../../foundation/use-store';
import { useAccountText, useFormat } from '../../l10n';
import { RequestException } from '../../shared/errors';
import { parseAmount } from '../../shared/money';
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

/** Outlives a reload: a phone may throw the page away while its user reads the mail. */
const pendingWithdrawal = pageExtra<PendingWithdrawal | undefined>('withdrawal', undefined);

/** What has ended after its page was left: "back" finds it there. */
const ended = new Set<number>();

const isAboutAmount = (error: unknown) =>
  error instanceof RequestException && ('amount' in error.errors || 'password' in error.errors);

export function useWithdrawal() {
  const t = useAccountText();
  const { separators } = useFormat();
  const found = useExtra(pendingWithdrawal);
  const pending = found && !ended.has(found.askedAt) ? found : undefined;
  const [isPaying, setPaying] = useState(false);
  const [typed, setTyped] = useState(nothing);
  const [method, setMethod] = useState<PayoutMethod>();
  const [refused, setRefused] = useState<unknown>();
  const step: Step = pending ? 3 : isPaying ? 2 : 1;
  const amount = pending?.amount ?? parseAmount(typed.amount.amount, separators);

  /** What is on its way can't be changed, nor sent again. */
  const [isSending, setSending] = useState(false);
  const send = async <Result>(work: Promise<Result>): Promise<Result> => {
    setSending(true);
    return work.finally(() => setSending(false));
  };

  const goTo = (next: 1 | 2) => {
    if (isSending) return;
    if (pending) setExtra(pendingWithdrawal, undefined);
    setPaying(next === 2 && typed.amount.amount !== ''); // after a reload nothing is left to go back to
  };
  /** What may have been withdrawn isn't begun again: only the next try with its code looks first. */
  const canGoBack = step > 1 && !pending?.isUncertain;
  useStepBack(canGoBack || isSending ? () => goTo(step === 3 ? 2 : 1) : undefined);

  const hasDetails = method !== undefined && Object.values(typed.details).some(Boolean);
  useLeaveGuard(hasDetails && !pending && !isSending, () =>
    showConfirmDialog({
      title: t('withdrawalNotSent'),
      message: t('leaveWithoutWithdrawal'),
      confirmLabel: t('leave'),
      cancelLabel: t('stay'),
    }),
  );

  return {
    step,
    goTo: canGoBack ? goTo : undefined,
    amount,
    typed,
    type: (values: Partial<Typed>) => setTyped((last) => ({ ...last, ...values })),
    method,
    choose(next: PayoutMethod | undefined) {
      if (isSending) return;
      setMethod(next);
      if (next) setTyped((last) => ({ ...last, details: nothing.details }));
    },
    /** Why the amount or the password was refused once all had been sent. */
    refused,
    pending,

    async acceptAmount() {
      setRefused(undefined);
      setPaying(true);
    },

    async request(payout: Payout, details: FormValues) {
      const { password } = typed.amount;
      const isHere = notePlace();
      try {
        const begun = await send(payout.request(details, { amount: amount ?? 0, password }));
        if (isHere()) setExtra(pendingWithdrawal, begun);
      } catch (error) {
        if (!isAboutAmount(error)) throw error;
        setRefused(error);
        setPaying(false);
      }
    },

    /** Gives the amount once it has left the account; nothing while nobody knows that, or when somebody else is signed in by then. */
    async confirm({ verification_code: code }: FormValues<typeof forms.withdrawalCode>): Promise<number | undefined> {
      if (!pending) return undefined;
      const userId = currentSession()?.userId;
      const isHere = notePlace();
      try {
        await send(operate('verifyWithdrawal', { ...pending, code }));
      } catch (error) {
        const isUncertain = !(error instanceof RequestException); // only a refusal says for sure that nothing has happened
        if (isHere()) setExtra(pendingWithdrawal, { ...pending, isUncertain });
        if (isUncertain) return undefined;
        throw error;
      }
      if (currentSession()?.userId !== userId) return undefined;
      ended.add(pending.askedAt);
      if (isHere()) setExtra(pendingWithdrawal, undefined);
      setTyped(nothing);
      setMethod(undefined);
      setPaying(false);
      return pending.amount;
    },
  };
}

export type Withdrawal = ReturnType<typeof useWithdrawal>;
