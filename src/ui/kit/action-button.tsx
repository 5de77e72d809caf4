// `ActionButton` shows a spinner and ignores presses until its action has ended. Most failures show a message.
import { useState } from 'react';
import { useKitText } from '../../l10n';
import { AdapterError, firstErrorMessage, isSignedOut } from '../../shared/errors';
import { KitButton, type KitButtonProps } from './kit-button';
import { showSnackMessage } from './snacks';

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
      if (!(error instanceof AdapterError)) reportError(error);
      if (!isSignedOut(error)) showSnackMessage(firstErrorMessage(error) ?? kit('notSaved'), 'failure');
    } finally {
      setBusy(false);
    }
  };
  return <KitButton {...(button as KitButtonProps)} busy={isBusy} onPress={() => void act()} />;
}
