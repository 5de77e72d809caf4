// The name, the visibility and the pictures of the game.
import { useEffect, useRef, useState } from 'react';
import { TextField } from '../../ui/kit/text-field';
import { useEditor } from './editor';
import { GamePictures } from './game-pictures';
import { OptionSwitch } from './option-switch';
import { SettingSection } from './setting-section';
import { useWords } from './words';

const LONGEST_NAME = 255;

export function SettingsStep() {
  const { t } = useWords();
  const { plan, refusal, change } = useEditor();
  const { name, isPublic } = plan;
  const place = useRef<HTMLDivElement>(null);
  const [isUnnamed] = useState(!name);
  const refused = refusal?.step === 'settings' ? refusal.message : undefined;
  // Focuses the name if the user has to enter or correct it.
  useEffect(() => {
    if (isUnnamed || refused) place.current?.querySelector('input')?.focus();
  }, [isUnnamed, refused]);
  return (
    <>
      <div ref={place}>
        <SettingSection>
          <TextField
            label={t('name')}
            placeholder={t('enterGameName')}
            value={name}
            onChange={(name) => change({ do: 'choose', values: { name } })}
            error={refused}
            autoComplete="off"
            enterKeyHint="done"
            maxLength={LONGEST_NAME}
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
