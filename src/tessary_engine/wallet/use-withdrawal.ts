// The state of a withdrawal: first the amount, then a way to be paid, then the code from the mail. What was typed outlives a step back,
// but not the page, since it includes a password and account numbers. The session remembers a requested code, for every tab.
import { useState } from 'react';
import { useStepBack } from '../../foundation/navigation/back';
import { useLeaveGuard } from '../../foundation/navigation/leave-guard';
import { currentSession, useSession } from '../../foundation/store/session';
import { operate } from '../../foundation/store/use-store';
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
  /** The values of the chosen method's form. */
  details: FormValues;
}

const emptyForms = { amount: emptyValues(forms.withdrawalAmount), details: {} } as Typed;

const isAboutAmount = (error: unknown) =>
  error instanceof RequestException && ('amount' in error.errors || 'password' in error.errors);

export function useWithdrawal() {
  const t = useAccountText();
  const { separators } = useFormat();
  const sessionWithdrawal = useSession()?.withdrawal;
  /** Set while a request runs: the page keeps its state, and nothing can be changed or sent. */
  const [frozen, setFrozen] = useState<{ last: OpenWithdrawal | null | undefined }>();
  const isSending = frozen !== undefined;
  const lastWithdrawal = frozen ? frozen.last : sessionWithdrawal;
  /** True once the user has gone back a step: the next request replaces the last withdrawal and its code. */
  const [isReplaced, setReplaced] = useState(false);
  const [isAtPayout, setAtPayout] = useState(false);
  const [typed, setTyped] = useState(emptyForms);
  const [method, setMethod] = useState<PayoutMethod>();
  const [refusalError, setRefusalError] = useState<unknown>();

  const [previousWithdrawal, setPreviousWithdrawal] = useState(lastWithdrawal);
  if (lastWithdrawal !== previousWithdrawal) {
    setPreviousWithdrawal(lastWithdrawal);
    if (!lastWithdrawal) {
      // No code is awaited any more, perhaps since another tab has sent it: the next withdrawal begins with empty forms.
      setTyped(emptyForms);
      setMethod(undefined);
      setAtPayout(false);
    }
  }

  const isUncertain = lastWithdrawal?.isUncertain === true;
  const pending = isUncertain || !isReplaced ? lastWithdrawal : undefined;
  const step: Step = pending ? 3 : isAtPayout ? 2 : 1;
  const hasTyped = typed.amount.amount !== '';
  const amount = parseAmount(typed.amount.amount, separators);
  const isAmountSent = lastWithdrawal?.amount === amount;

  const send = async <Result>(work: Promise<Result>): Promise<Result> => {
    setFrozen({ last: lastWithdrawal });
    return work.finally(() => setFrozen(undefined));
  };

  const goTo = (next: 1 | 2) => {
    if (isSending) return;
    setReplaced(true);
    setAtPayout(next === 2 && hasTyped); // after a reload, the amount has to be typed first
  };
  /** False while the money may have been withdrawn: only another try with the code shows that. */
  const canGoBack = step > 1 && !isUncertain;
  useStepBack((canGoBack && hasTyped) || isSending ? () => goTo(step === 3 ? 2 : 1) : undefined);

  const hasDetails = method !== undefined && Object.values(typed.details).some(Boolean);
  useLeaveGuard(hasDetails && step < 3 && !isSending && !isAmountSent, () =>
    showConfirmDialog({
      title: t('withdrawalNotSent'),
      message: t('leaveWithoutWithdrawal'),
      confirmLabel: t('leave'),
      cancelLabel: t('stay'),
    }),
  );

  return {
    isLoaded: sessionWithdrawal !== undefined,
    step,
    goTo: canGoBack ? goTo : undefined,
    amount: step === 3 ? pending?.amount : amount,
    typed,
    changeValues: (values: Partial<Typed>) => setTyped((current) => ({ ...current, ...values })),
    method,
    choose(next: PayoutMethod | undefined) {
      if (isSending) return;
      setMethod(next);
      if (next) setTyped((current) => ({ ...current, details: emptyForms.details }));
    },
    /** The error of a request whose amount or password was refused. */
    refusalError,
    /** The withdrawal whose code is awaited. */
    pending,

    async acceptAmount() {
      setRefusalError(undefined);
      setAtPayout(true);
    },

    async request(payout: Payout, details: FormValues, accountName?: string) {
      try {
        await send(payout.request(details, { amount: amount ?? 0, password: typed.amount.password, accountName }));
        setReplaced(false);
      } catch (error) {
        if (!isAboutAmount(error)) throw error;
        setRefusalError(error);
        setAtPayout(false);
      }
    },

    /** Resolves to the amount that was withdrawn. Undefined while that is unknown, or if the user has changed meanwhile. */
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
