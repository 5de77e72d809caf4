// What users choose of a kind of push messages, and how changes to it add up.

export interface SubscriptionForm {
  isActive: boolean;
  limitPerDay: number;
  /** Settings of the kind, such as its thresholds. */
  data: Record<string, unknown> | null;
}

/** What it doesn't hold stays as it is, each of the kind's settings too. */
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
