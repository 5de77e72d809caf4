// `openKitMenu` lets the user choose one of a few things: beside its button, or in a sheet on a phone.
import { Header } from 'react-aria-components/Header';
import { Menu, MenuItem, MenuSection } from 'react-aria-components/Menu';
import { Separator } from 'react-aria-components/Separator';
import { Icon, type IconName } from './icon';
import styles from './kit-menu.module.css';
import { type PopoverOptions, showPopover } from './overlays';

export type KitMenuChoice<Value extends string | number = string> = {
  value: Value;
  label: string;
  detail?: string;
  icon?: IconName;
  trailingIcon?: IconName;
  enabled?: boolean;
  /** The one that holds now. */
  selected?: boolean;
  /** Takes something away for good. */
  destructive?: boolean;
};

/** A row to choose, a heading over the rows that follow, or a line between them. */
export type KitMenuEntry<Value extends string | number = string> =
  KitMenuChoice<Value> | { heading: string } | 'divider';

export type KitMenu<Value extends string | number = string> = Pick<PopoverOptions, 'width' | 'placement' | 'name'> & {
  entries: KitMenuEntry<Value>[];
  onSelected: (value: Value) => void;
};

export function openKitMenu<Value extends string | number>(
  { entries, onSelected: _, ...options }: KitMenu<Value>,
  anchor: Element | null,
  label?: string,
) {
  return showPopover<Value>(anchor, (close) => <Choices entries={entries} label={label} onChoose={close} />, {
    label,
    ...options,
  });
}

type ChoicesProps<Value extends string | number> = {
  entries: KitMenuEntry<Value>[];
  label?: string;
  onChoose: (value: Value) => void;
};

function Choices<Value extends string | number>({ entries, label, onChoose }: ChoicesProps<Value>) {
  const groups = groupsOf(entries);
  const marked = groups.flatMap((group) => group.choices).find((choice) => choice.selected);
  const rows = (choices: KitMenuChoice<Value>[]) =>
    choices.map((choice) => <Row key={choice.value} choice={choice} onChoose={() => onChoose(choice.value)} />);
  return (
    <Menu
      className={styles.menu}
      aria-label={label}
      autoFocus="first"
      selectionMode={marked ? 'single' : 'none'}
      selectedKeys={marked ? [marked.value] : []}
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

function Row<Value extends string | number>({
  choice,
  onChoose,
}: {
  choice: KitMenuChoice<Value>;
  onChoose: () => void;
}) {
  const { value, label, detail, icon, trailingIcon, enabled = true, destructive } = choice;
  return (
    <MenuItem
      id={value}
      className={styles.row}
      textValue={label}
      isDisabled={!enabled}
      data-destructive={destructive || undefined}
      onAction={onChoose}
    >
      {icon && <Icon name={icon} size={20} />}
      <span className={styles.words}>
        {label}
        {detail && <span className={styles.detail}>{detail}</span>}
      </span>
      {trailingIcon && <Icon name={trailingIcon} size={20} className={styles.trailing} />}
      <Icon name="check" size={20} className={styles.mark} />
    </MenuItem>
  );
}

/** A heading or a divider begins the next group. */
function groupsOf<Value extends string | number>(entries: KitMenuEntry<Value>[]) {
  const groups: { id: number; heading?: string; choices: KitMenuChoice<Value>[] }[] = [{ id: 0, choices: [] }];
  for (const entry of entries) {
    if (entry === 'divider') groups.push({ id: groups.length, choices: [] });
    else if ('heading' in entry) groups.push({ id: groups.length, heading: entry.heading, choices: [] });
    else groups.at(-1)?.choices.push(entry);
  }
  return groups.filter((group) => group.choices.length > 0);
}
