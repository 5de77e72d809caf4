// The name, the visibility and the pictures of the game.
import { useEffect, useRef, useState } from 'react';
import { TextField } from '../../ui/kit/text-field';
import { useEditor } from './editor';
import { GamePictures } from './game-pictures';
import { OptionSwitch } from './option-switch';
import { SettingSection } from './setting-section';
import { useWords } from './words';

/**
 * Edits go straight to the editor through `change`, and the fields show what comes back in `plan`,
 * so this step holds no copy of the values. A refusal for this step appears as the error of the
 * name field, and `StepPage` leaves out its own box for it.
 */
const MAX_NAME_LENGTH = 255;

export function SettingsStep() {
  const { t } = useWords();
  const { plan, refusal, change } = useEditor();
  const { name, isPublic } = plan;
  const nameField = useRef<HTMLDivElement>(null);
  // Keeps the answer from the first render, so that typing or clearing the name later doesn't run
  // the effect again.
  const [isUnnamed] = useState(!name);
  const refusalMessage = refusal?.step === 'settings' ? refusal.message : undefined;
  // Focuses the name if the user has to enter or correct it.
  useEffect(() => {
    // The effect runs after the layout effect of `StepPage` that focuses the heading, so the field
    // ends up with the focus.
    if (isUnnamed || refusalMessage) nameField.current?.querySelector('input')?.focus();
  }, [isUnnamed, refusalMessage]);
  return (
    <>
      <div ref={nameField}>
        <SettingSection>
          <TextField
            label={t('name')}
            placeholder={t('enterGameName')}
            value={name}
            onChange={(name) => change({ do: 'choose', values: { name } })}
            error={refusalMessage}
            autoComplete="off"
            enterKeyHint="done"
            maxLength={MAX_NAME_LENGTH}
          />
        </SettingSection>
      </div>
      <SettingSection
        title={t('visibility')}
        footer={t(isPublic ? 'publicGamesExplanation' : 'privateGamesExplanation')}
      >
        <OptionSwitch
          label={t('visibility')}
          options={[
            [true, t('public')],
            [false, t('private')],
          ]}
          selected={isPublic}
          onSelect={(isPublic) => change({ do: 'choose', values: { isPublic } })}
        />
      </SettingSection>
      <GamePictures />
    </>
  );
}
