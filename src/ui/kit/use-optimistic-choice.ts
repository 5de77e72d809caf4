// `useOptimisticChoice` lets a control show a choice while it is being saved. If that fails, the old value returns, with a message.
import { useEffect, useRef, useState } from 'react';
import { useKitText } from '../../l10n';
import { showNotSaved } from './show-not-saved';

/** Returns the value to show, and a function that takes a new choice. `save` may return a promise. */
export function useOptimisticChoice<Value>(value: Value, save: (value: Value) => unknown) {
  const kit = useKitText();
  const [pendingSave, setPendingSave] = useState<{ choice: Value }>();
  const choice = useRef(value);
  const isSaving = useRef(false);
  const latestSave = useRef(save);
  useEffect(() => {
    latestSave.current = save;
  });

  const choose = async (next: Value) => {
    choice.current = next;
    setPendingSave({ choice: next });
    if (isSaving.current) return;
    isSaving.current = true;
    try {
      let sent: Value;
      do {
        sent = choice.current;
        await latestSave.current(sent);
      } while (sent !== choice.current); // two saves at once could arrive in either order, so another choice waits for its turn
    } catch (error) {
      showNotSaved(error, kit);
    } finally {
      isSaving.current = false;
      setPendingSave(undefined);
    }
  };
  return [pendingSave ? pendingSave.choice : value, choose] as const;
}
