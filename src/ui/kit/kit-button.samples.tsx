import { AdapterError } from '../../shared/errors';
import { ActionButton } from './action-button';
import { KitButton } from './kit-button';
import type { Samples } from './samples';

/**
 * Does nothing, but has to be passed: `KitButton` counts as disabled without `onPress`, a menu or
 * the type `submit`.
 */
const press = () => {};
/**
 * Stays pending for one second, so that the state of a running action can be seen. The sample uses
 * the function names `later` and `fail` as labels and keys.
 */
const later = () => new Promise((done) => setTimeout(done, 1000));
/**
 * Waits the same second, then rejects.
 */
const fail = () => later().then(() => Promise.reject(new AdapterError(422, 'Refused')));
/**
 * `as const` keeps the icon name and `'divider'` as literal types, but also makes the list
 * readonly, so the menu sample below passes a copy.
 */
const periods = [
  { heading: 'Coming' },
  { value: 'BRA', label: 'Brazil', selected: true },
  { value: 'QAT', label: 'Qatar', detail: 'Sprint weekend' },
  'divider',
  { value: 'all', label: 'Overall', icon: 'overall' },
  { value: 'AUS', label: 'Australia', enabled: false },
] as const;

/**
 * Row names must differ from each other, since the page uses them as React keys; the title is
 * likewise the key of the section.
 */
export default {
  title: 'Buttons',
  rows: [
    [
      'Filled',
      (['accent', 'dark', 'light', 'muted'] as const).map((variant) => (
        <KitButton key={variant} variant={variant} label={variant} onPress={press} />
      )),
    ],
    [
      'Outlined',
      (['accent', 'dark', 'light'] as const).map((variant) => (
        <KitButton key={variant} kind="outlined" variant={variant} icon="filter" label={variant} onPress={press} />
      )),
    ],
    [
      'Text',
      (['accent', 'dark', 'light', 'secondary', 'muted'] as const).map((variant) => (
        <KitButton key={variant} kind="text" variant={variant} icon="share" label={variant} onPress={press} />
      )),
    ],
    ['Action', [later, fail].map((action) => <ActionButton key={action.name} label={action.name} onAction={action} />)],
    [
      'Sizes',
      (['xs', 'sm', 'md', 'lg'] as const).map((size) => (
        <KitButton key={size} size={size} label={size} onPress={press} />
      )),
    ],
    [
      'Disabled, without an action, busy, selected',
      <>
        <KitButton label="Disabled" enabled={false} onPress={press} />
        <KitButton kind="outlined" label="No action" />
        <KitButton label="Saving" busy onPress={press} />
        <KitButton kind="outlined" label="Selected" selected onPress={press} />
      </>,
    ],
    [
      'Only an icon',
      <>
        <KitButton icon="add" aria-label="Add" size="custom" square={30} onPress={press} />
        <KitButton kind="outlined" icon="edit" aria-label="Edit" square={36} onPress={press} />
        <KitButton
          kind="text"
          variant="dark"
          icon="close"
          aria-label="Close"
          shape="circle"
          square={44}
          onPress={press}
        />
      </>,
    ],
    ['Expanded', <KitButton key="expanded" label="Confirm team" size="lg" expanded onPress={press} />],
    [
      'With a menu',
      <KitButton
        key="menu"
        kind="outlined"
        label="Brazil"
        icon="chevronDown"
        iconPlacement="end"
        menu={{ entries: [...periods], onSelected: press }}
      />,
    ],
  ],
} satisfies Samples;
