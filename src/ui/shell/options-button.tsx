// `OptionsButton` opens the menu of a page, at the end of its title bar.
import { useText } from '../../l10n';
import { KitButton } from '../kit/kit-button';
import type { KitMenuEntry } from '../kit/kit-menu';

/**
 * `Value` is inferred from the entries, so `onSelected` is typed to receive just the values that
 * they carry.
 */
interface OptionsButtonProps<Value extends string> {
  entries: KitMenuEntry<Value>[];
  onSelected: (value: Value) => void;
  busy?: boolean;
}

/**
 * Keeps no state: a choice goes from the button's menu straight to `onSelected`. The button shows
 * an icon without text, so `aria-label` gives it its name.
 */
export function OptionsButton<Value extends string>({ entries, onSelected, busy }: OptionsButtonProps<Value>) {
  const t = useText();
  return (
    <KitButton
      kind="text"
      variant="dark"
      size="custom"
      square={36}
      shape="circle"
      icon="options"
      iconSize={24}
      aria-label={t('options')}
      busy={busy}
      menu={{ entries, placement: 'bottom end', onSelected }}
    />
  );
}
