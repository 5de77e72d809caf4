// The sheet to rename a team. A name that can't be saved stays in the field, with the error.
import { type FormEvent, useState } from 'react';
import { gameKindLabel, useKitText, useText } from '../../l10n';
import { firstErrorMessage } from '../../shared/errors';
import { nameBounds, nameFault } from '../../shared/names';
import { KitButton } from '../../ui/kit/kit-button';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { TextField } from '../../ui/kit/text-field';
import styles from './roster-name-form.module.css';

interface RosterNameFormProps {
  type: string;
  slot: number;
  currentName: string;
  /**
   * May return a promise or a plain value, as `save` awaits either. It has to throw or reject to
   * report a failure, since its result is ignored.
   */
  onSave: (name: string) => unknown;
  onDone: () => void;
}

export function RosterNameForm({ type, slot, currentName, onSave, onDone }: RosterNameFormProps) {
  const t = useText();
  const kit = useKitText();
  const [name, setName] = useState(currentName);
  // The error of the last attempt to save, kept apart from `fault`, which is worked out from the
  // text on each render.
  const [refusal, setRefusal] = useState<string>();
  const [isSaving, setSaving] = useState(false);
  const item = gameKindLabel(t, type);
  const newName = name.trim();
  // The current name is never reported as a fault, so the sheet opens without an error. Typing a
  // space after it changes nothing either: the trimmed text still equals `currentName`, and saving
  // stays disabled.
  const fault = newName === currentName ? undefined : nameFault(newName);
  const canSave = newName !== currentName && !fault;

  async function save(event: FormEvent) {
    event.preventDefault();
    // The submit event is checked again here, so a save can't start with a faulty name or during
    // another save.
    if (!canSave || isSaving) return;
    setSaving(true);
    setRefusal(undefined);
    try {
      // `onDone` runs only after the save has succeeded. A rejection skips it, which leaves the
      // sheet open with the typed text.
      await onSave(newName);
      onDone();
    } catch (error) {
      setRefusal(firstErrorMessage(error) ?? kit('notSaved'));
    } finally {
      setSaving(false);
    }
  }

  return (
    <form onSubmit={save}>
      <ModalPanel
        title={t('renameItem', { item, number: String(slot) })}
        height="auto"
        width={420}
        fullScreen={false}
        footer={
          <div className={styles.buttons}>
            <KitButton kind="text" variant="dark" label={t('cancel')} onPress={onDone} />
            <KitButton type="submit" label={t('save')} enabled={canSave} busy={isSaving} />
          </div>
        }
      >
        <TextField
          label={t('name')}
          value={name}
          onChange={(text) => {
            setName(text);
            // `refusal` takes precedence over `fault` in the field, so an old one would hide what
            // is wrong with the new text.
            setRefusal(undefined);
          }}
          error={refusal ?? (fault && t(fault, { item, ...nameBounds }))}
          autoComplete="off"
          enterKeyHint="done"
          maxLength={100}
        />
      </ModalPanel>
    </form>
  );
}
