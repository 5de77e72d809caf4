// What a user sets on a page, such as its filters: "back" finds it again, as does a reload.
//
//   const filters = pageExtra('filters', noFilters);
//   useExtra(filters) … setExtra(filters, { … })
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { addressBar } from './address-bar';
import { currentSession } from './session';

/** What is set on a page, by name. */
export type Extras = Readonly<Record<string, unknown>>;

interface KeptExtras {
  userId: string | null | undefined;
  values: Extras;
}

const none: Extras = {};
const extras = createStore<Extras>(() => none);

/** It is plain data, and browsers keep it for long: give it another name when its type changes. */
export const pageExtra = <Value>(name: string, initial: Value) => ({
  initial,
  name,
  /** For `navigate`. */
  with: (value: Value): Extras => ({ [name]: value }),
});
type PageExtra<Value> = ReturnType<typeof pageExtra<Value>>;

const valueIn = <Value>(values: Extras, { name, initial }: PageExtra<Value>) =>
  Object.hasOwn(values, name) ? (values[name] as Value) : initial;

/** A view is drawn again only when this one changes. */
export const useExtra = <Value>(extra: PageExtra<Value>): Value => useStore(extras, (values) => valueIn(values, extra));
export const currentExtra = <Value>(extra: PageExtra<Value>): Value => valueIn(extras.getState(), extra);

/** May be called as often as a slider moves. */
export function setExtra<Value>(extra: PageExtra<Value>, value: Value) {
  extras.setState(extra.with(value));
  addressBar.setExtra(keptExtras());
}

/** For what opens within a page, such as its search: "back" closes it, and finds it again when it was left open. */
export function openExtra<Value>(extra: PageExtra<Value>, value: Value) {
  extras.setState(extra.with(value));
  addressBar.push(addressBar.read(), keptExtras(), { keepsScroll: true });
}
export const closeExtra = <Value>(extra: PageExtra<Value>) =>
  addressBar.canGoBack() ? addressBar.goBack() : setExtra(extra, extra.initial);

// For the navigation.

export const currentExtras = () => extras.getState();

/** As the browser keeps them. */
export const keptExtras = (values = currentExtras()): KeptExtras => ({ userId: currentSession()?.userId, values });

/** Takes up what was set at the place of now. What somebody has set who signed out since is no business of the next one. */
export function findExtras() {
  const found = addressBar.extra() as KeptExtras | undefined;
  const isOwn = found?.userId === currentSession()?.userId;
  if (found && !isOwn) addressBar.replace(addressBar.read());
  extras.setState(found && isOwn ? found.values : none, true);
}
