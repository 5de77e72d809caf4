// `KitButton` has text, an icon, or both; with a `menu` it opens a list to choose from.
// Without an action it is disabled; but if it has the focus, as after the last "undo", only once the focus has moved on.
import type { ComponentProps, CSSProperties, ReactElement, ReactNode } from 'react';
import { cloneElement, useRef, useState } from 'react';
import { classNames } from './class-names';
import { Icon, type IconName } from './icon';
import styles from './kit-button.module.css';
import { type KitMenu, openKitMenu } from './kit-menu';
import { Spinner } from './spinner';

/**
 * Each kind has its own colours: `light` is a white fill, a thin outline, or plain text with a coloured icon. Some names mean the same:
 * filled, `primary` and `secondary` are `accent`; as a text, `white` is `accentContrasting`, `primaryContrasting` is `dark`, and
 * `secondary` is `muted`.
 */
type Look =
  | { kind?: 'filled'; variant?: 'accent' | 'primary' | 'secondary' | 'dark' | 'light' | 'muted' }
  | { kind: 'outlined'; variant?: 'accent' | 'dark' | 'light' }
  | {
      kind: 'text';
      variant?:
        | 'accent'
        | 'accentContrasting'
        | 'primaryContrasting'
        | 'dark'
        | 'light'
        | 'muted'
        | 'secondary'
        | 'white';
    };

/** A button without visible words says what it does in `aria-label`. */
type Name = { label: string; 'aria-label'?: string } | { label?: undefined; 'aria-label': string };

type KitButtonSize = 'custom' | 'xxs' | 'xs' | 'sm' | 'md' | 'lg';

export type KitButtonProps<Value extends string = string> = Look &
  Name & {
    /** `md` by default. With `custom`, `square` or the caller's class sets the size. */
    size?: KitButtonSize;
    icon?: IconName;
    iconPlacement?: 'start' | 'end';
    iconSize?: number;
    shape?: 'rectangle' | 'circle';
    /** Side in pixels of a square button. Its touch area is at least 44 by 44. */
    square?: number;
    /** Takes the full width. */
    expanded?: boolean;
    /** For a toggle button. */
    selected?: boolean;
    enabled?: boolean;
    /** Shows a spinner and takes no press. */
    busy?: boolean;
    type?: 'button' | 'submit';
    leading?: ReactNode;
    trailing?: ReactNode;
    /** Shown instead of icon and text. */
    children?: ReactNode;
    className?: string;
    onPress?: () => void;
    /** A link without content, such as a `PageLink`. */
    link?: ReactElement<ComponentProps<'a'>>;
    menu?: KitMenu<Value>;
  };

export function KitButton<Value extends string = string>(props: KitButtonProps<Value>) {
  const { kind = 'filled', variant = 'accent', size = 'md', shape = 'rectangle', type = 'button' } = props;
  const { label, square, expanded, selected, enabled = true, busy = false, link, menu, onPress } = props;
  const anchor = useRef<HTMLButtonElement>(null);
  const [open, setOpen] = useState(false);
  const [hasFocus, setFocus] = useState(false);
  const isDisabled = !enabled || !(menu || onPress || type === 'submit');

  const chooseFromMenu = async ({ onSelected, ...choices }: KitMenu<Value>) => {
    setOpen(true);
    const chosen = await openKitMenu(choices, anchor.current, props['aria-label'] ?? label);
    setOpen(false);
    if (chosen !== undefined) onSelected(chosen);
  };

  const sharedProps = {
    className: classNames(styles.button, props.className),
    'data-kind': kind,
    'data-variant': variant,
    'data-size': size,
    'data-shape': shape,
    'data-expanded': expanded || undefined,
    'data-selected': selected || undefined,
    'data-icon-only': (!label && !props.children) || undefined,
    'data-square': square ? true : undefined,
    style: square ? ({ '--square': `${square}px` } as CSSProperties) : undefined,
    'aria-label': props['aria-label'],
    children: props.children ?? <Content {...props} />,
  };
  if (link) return cloneElement(link, sharedProps);

  return (
    <button
      {...sharedProps}
      ref={anchor}
      type={type}
      disabled={isDisabled && !hasFocus}
      data-disabled={isDisabled || undefined}
      data-busy={busy || undefined}
      aria-disabled={isDisabled || busy || undefined}
      aria-pressed={selected}
      aria-haspopup={menu ? 'menu' : undefined}
      aria-expanded={menu ? open : undefined}
      onFocus={() => setFocus(true)}
      onBlur={() => setFocus(false)}
      onClick={(event) => {
        if (busy || isDisabled)
          event.preventDefault(); // also keeps a form from being sent twice
        else if (menu) void chooseFromMenu(menu);
        else onPress?.();
      }}
    />
  );
}

type ContentProps = Pick<
  KitButtonProps,
  'busy' | 'icon' | 'iconPlacement' | 'iconSize' | 'label' | 'leading' | 'trailing'
>;

function Content({ busy, icon, iconPlacement = 'start', iconSize, label, leading, trailing }: ContentProps) {
  const picture = busy ? <Spinner size={iconSize ?? 16} /> : icon && <Icon name={icon} size={iconSize} />;
  return (
    <>
      {leading}
      {iconPlacement === 'start' && picture}
      {label && <span className={styles.label}>{label}</span>}
      {iconPlacement === 'end' && picture}
      {trailing}
    </>
  );
}
