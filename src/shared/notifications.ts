// The user's settings for one kind of push messages, and how changes are merged into them.

export interface SubscriptionForm {
  isActive: boolean;
  limitPerDay: number;
  /** Settings of the kind, such as its thresholds. */
  data: Record<string, unknown> | null;
}

/** Missing fields keep their values, also those inside `data`. */
export type SubscriptionChange = Partial<SubscriptionForm>;

/** No limit a day is -1 here and null at the back end. */
export const UNLIMITED = -1;

export const withChange = <Form extends SubscriptionChange>(
  form: Form,
  { data, ...change }: SubscriptionChange,
): Form => ({
  ...form,
  ...change,
  ...(data && { data: { ...form.data, ...data } }),
});
