// `ActionButton` shows a spinner and ignores presses until its action has ended. Most failures show a message.
import { useState } from 'react';
import { useKitText } from '../../l10n';
import { KitButton, type KitButtonProps } from './kit-button';
import { showNotSaved } from './show-not-saved';

type ActionButtonProps = Omit<KitButtonProps, 'busy' | 'onPress' | 'menu' | 'type'> & {
  /** May return a promise: the button is busy until it settles. */
  onAction: () => unknown;
};

export function ActionButton({ onAction, ...button }: ActionButtonProps) {
  const kit = useKitText();
  const [isBusy, setBusy] = useState(false);
  const act = async () => {
    setBusy(true);
    try {
      await onAction();
    } catch (error) {
      showNotSaved(error, kit);
    } finally {
      setBusy(false);
    }
  };
  return <KitButton {...(button as KitButtonProps)} busy={isBusy} onPress={() => void act()} />;
}
