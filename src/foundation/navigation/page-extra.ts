// What a user sets on a page, such as its filters: "back" finds it again, as does a reload.
//
//   const filters = pageExtra('filters', noFilters);
//   useExtra(filters) … setExtra(filters, { … })
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { currentSession } from '../store/session';
import { addressBar } from './address-bar';

/** What is set on a page, by name. */
export type Extras = Readonly<Record<string, unknown>>;

const none: Extras = {};
const extras = createStore<Extras>(() => none);

/** The value is plain data that browsers keep for long: give the extra another name when its type changes. */
export const pageExtra = <Value>(name: string, initial: Value) => ({
  initial,
  name,
  /** For `navigate`. */
  with: (value: Value): Extras => ({ [name]: value }),
});
type PageExtra<Value> = ReturnType<typeof pageExtra<Value>>;

const valueIn = <Value>(values: Extras, { name, initial }: PageExtra<Value>) =>
  Object.hasOwn(values, name) ? (values[name] as Value) : initial;

/** Renders the component again only when this extra changes. */
export const useExtra = <Value>(extra: PageExtra<Value>): Value => useStore(extras, (values) => valueIn(values, extra));
export const currentExtra = <Value>(extra: PageExtra<Value>): Value => valueIn(extras.getState(), extra);

export function setExtra<Value>(extra: PageExtra<Value>, value: Value) {
  extras.setState(extra.with(value));
  addressBar.setExtra(withOwner(extras.getState()));
}

/** For what opens within a page, such as its search: "back" closes it, and "forward" opens it again. */
export function openExtra<Value>(extra: PageExtra<Value>, value: Value) {
  extras.setState(extra.with(value));
  addressBar.push(addressBar.read(), { ...addressBar.entry(), extra: withOwner(extras.getState()) });
}
export const closeExtra = <Value>(extra: PageExtra<Value>) =>
  addressBar.canGoBack() ? addressBar.goBack() : setExtra(extra, extra.initial);

// For the navigation.

/** What a history entry keeps: the values, and the user who has set them. */
export const withOwner = (values: Extras) => ({ userId: currentSession()?.userId, values });

/** Takes up what is set on the current page. Deletes what another user has set, but not after an ended session: its user may return. */
export function syncExtras() {
  const { extra } = addressBar.entry();
  const { userId, isEnded } = currentSession() ?? {};
  const isOwn = extra?.userId === userId;
  if (extra && !isOwn && !isEnded) addressBar.replace(addressBar.read());
  extras.setState(extra && isOwn ? extra.values : none, true);
}
