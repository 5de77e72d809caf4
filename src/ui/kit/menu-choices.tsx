// The content of a menu that `openKitMenu` opens.
import { useLayoutEffect } from 'react';
import { setInteractionModality, useFocusVisible } from 'react-aria/useFocusVisible';
import { Header } from 'react-aria-components/Header';
import { Menu, MenuItem, MenuSection } from 'react-aria-components/Menu';
import { Separator } from 'react-aria-components/Separator';
import { Icon } from './icon';
import type { KitMenuChoice, KitMenuEntry } from './kit-menu';
import styles from './menu-choices.module.css';

/**
 * Also the type of the menu items' ids and of the selected keys, so a choice needs no conversion
 * on its way to `onChoose`.
 */
type Value = string | number;

type MenuChoicesProps = {
  entries: KitMenuEntry<Value>[];
  label?: string;
  onChoose: (value: Value) => void;
};

/**
 * Splits the flat entries into groups, then renders each as a section with a heading or as bare
 * rows, with a line before each group but the first. A press goes from the row's `onAction` to
 * `onChoose` with the choice's value. Selection is only displayed: the menu gets `selectedKeys`
 * but no handler for changes.
 */
export function MenuChoices({ entries, label, onChoose }: MenuChoicesProps) {
  useFocusByKey();
  const groups = groupsOf(entries);
  // Only the first selected choice is marked, even if several are. The test below is on the choice
  // and not on its value, so a choice with the value 0 can be selected too.
  const selectedChoice = groups.flatMap((group) => group.choices).find((choice) => choice.selected);
  // The value is both the key and the item's id, so it must be unique in the whole menu, not just
  // in its group.
  const rows = (choices: KitMenuChoice<Value>[]) =>
    choices.map((choice) => <Row key={choice.value} choice={choice} onChoose={() => onChoose(choice.value)} />);
  return (
    <Menu
      className={styles.menu}
      aria-label={label}
      autoFocus="first"
      selectionMode={selectedChoice ? 'single' : 'none'}
      selectedKeys={selectedChoice ? [selectedChoice.value] : []}
    >
      {groups.map(({ id, heading, choices }, index) => [
        index > 0 && <Separator key={`line-${id}`} className={styles.divider} />,
        heading ? (
          <MenuSection key={id}>
            <Header className={styles.heading}>{heading}</Header>
            {rows(choices)}
          </MenuSection>
        ) : (
          rows(choices)
        ),
      ])}
    </Menu>
  );
}

/**
 * React Aria mistakes a key press on a native button for a screen reader's press. After such a press it moves the focus late, which
 * only phones need, and the focus may stay on the dialog around the menu.
 */
function useFocusByKey() {
  const { isFocusVisible } = useFocusVisible();
  // A layout effect, so that the modality is set before the passive effects of the same render
  // run. Without visible focus or a fine pointer, it is left as it is.
  useLayoutEffect(() => {
    if (isFocusVisible && matchMedia('(pointer: fine)').matches) setInteractionModality('keyboard');
  }, [isFocusVisible]);
}

function Row({ choice, onChoose }: { choice: KitMenuChoice<Value>; onChoose: () => void }) {
  // `leading` takes the place of `icon`, which is used only if `leading` is null or undefined. The
  // check mark at the end is rendered in every row, selected or not.
  const { value, label, detail, icon, leading, trailingIcon, trailing, enabled = true, destructive } = choice;
  return (
    <MenuItem
      id={value}
      className={styles.row}
      textValue={label}
      isDisabled={!enabled}
      data-destructive={destructive || undefined}
      onAction={onChoose}
    >
      {leading ?? (icon && <Icon name={icon} size={20} />)}
      <span className={styles.words}>
        {label}
        {detail && <span className={styles.detail}>{detail}</span>}
      </span>
      {trailingIcon && <Icon name={trailingIcon} size={20} className={styles.trailing} />}
      {trailing && <span className={styles.end}>{trailing}</span>}
      <Icon name="check" size={20} className={styles.mark} />
    </MenuItem>
  );
}

/** A heading or a divider begins the next group. */
function groupsOf(entries: KitMenuEntry<Value>[]) {
  // Starts with a group for entries that come before any heading or divider. An id is the group's
  // position before empty groups are dropped, so ids stay unique but may have gaps.
  const groups: { id: number; heading?: string; choices: KitMenuChoice<Value>[] }[] = [{ id: 0, choices: [] }];
  for (const entry of entries) {
    // The string has to be ruled out first, since `in` throws on a string.
    if (entry === 'divider') groups.push({ id: groups.length, choices: [] });
    else if ('heading' in entry) groups.push({ id: groups.length, heading: entry.heading, choices: [] });
    else groups.at(-1)?.choices.push(entry);
  }
  // Drops empty groups, and with them any heading without choices. A divider, A, two dividers and
  // B make four groups, of which 1 and 3 remain: one line is drawn, between A and B, and none at
  // the top.
  return groups.filter((group) => group.choices.length > 0);
}
