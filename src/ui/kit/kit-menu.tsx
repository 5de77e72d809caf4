// `openKitMenu` opens a menu beside its button, or as a sheet on a phone. Resolves to the chosen value, or to undefined.
import type { ReactNode } from 'react';
import type { IconName } from './icon';
import { lazyComponent } from './lazy-component';
import { type PopoverOptions, showPopover } from './overlays';

export type KitMenuChoice<Value extends string | number = string> = {
  value: Value;
  label: string;
  detail?: string;
  icon?: IconName;
  trailingIcon?: IconName;
  /** Shown instead of the icon. */
  leading?: ReactNode;
  trailing?: ReactNode;
  enabled?: boolean;
  selected?: boolean;
  /** Deletes something for good. */
  destructive?: boolean;
};

/** A row to choose, a heading over the rows that follow, or a line between them. */
export type KitMenuEntry<Value extends string | number = string> =
  KitMenuChoice<Value> | { heading: string } | 'divider';

export type KitMenu<Value extends string | number = string> = Pick<PopoverOptions, 'width' | 'placement' | 'name'> & {
  entries: KitMenuEntry<Value>[];
  onSelected: (value: Value) => void;
};

/** Not needed for the first page, so loaded later. */
export const MenuChoices = lazyComponent(async () => (await import('./menu-choices')).MenuChoices);

export const openKitMenu = <Value extends string | number>(
  { entries, ...options }: Omit<KitMenu<Value>, 'onSelected'>,
  anchor: Element | null,
  label?: string,
) =>
  showPopover<Value>(
    anchor,
    (close) => <MenuChoices entries={entries} label={label} onChoose={(value) => close(value as Value)} />,
    { label, ...options },
  );
