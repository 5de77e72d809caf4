// The mode, one-on-one or multiplayer, and the limits of entries.
import { InfoBox } from '../../ui/kit/info-box';
import { useEditor } from './editor';
import { NumberStepper } from './number-stepper';
import { OptionSwitch } from './option-switch';
import { SettingSection } from './setting-section';
import { entriesWord, missingText, useWords } from './words';

/**
 * Shows the mode first, and the two limits only for multiplayer. Values and bounds come from
 * `plan`, and the controls send each choice to the editor, which leads to a new plan. The entries
 * that the user already has narrow the choices: neither the mode nor the limit per entrant may
 * fall below their count. The switches are disabled once the rules are locked.
 */
export function StructureStep() {
  const words = useWords();
  const { t } = words;
  const { plan, change } = useEditor();
  // `setMode` takes the mode together with `isSlateLive`, so the current value is sent along when
  // only the mode changes. While it is true, the switch between no limit and a custom one is left
  // out, and `isLimited` alone decides whether the stepper appears.
  const { isOneOnOne, isSlateLive, isLimited, areRulesLocked, ownEntriesCount } = plan;
  const entries = entriesWord(plan, words);
  const total = t('maximumTotal', { entries });
  // With two own entries and unlocked rules, the info box appears, one-on-one can't be selected,
  // and the limit per entrant offers 2 and 3 but not 1. With one own entry, the box is absent and
  // all of these are open.
  return (
    <>
      {ownEntriesCount > 1 && !areRulesLocked && <InfoBox>{missingText('ownEntriesFirst', words)}</InfoBox>}
      <SettingSection title={t('mode')}>
        <OptionSwitch
          label={t('mode')}
          options={[
            [false, t('multiplayer')],
            [true, t('oneOnOneMode')],
          ]}
          selected={isOneOnOne}
          onSelect={(isOneOnOne) => change({ do: 'setMode', isOneOnOne, isSlateLive })}
          enabled={!areRulesLocked}
          canSelect={(isOneOnOne) => !isOneOnOne || ownEntriesCount < 2}
        />
      </SettingSection>
      {!isOneOnOne && (
        <>
          <SettingSection
            title={t('maximumPerEntrant', { entries })}
            explanation={t('maximumPerEntrantAbout', { entries: words.format.formatNoun(entries) })}
          >
            <OptionSwitch
              label={t('maximumPerEntrant', { entries })}
              options={[1, 2, 3].map((count) => [count, String(count)] as const)}
              selected={plan.entriesLimit}
              onSelect={(entriesLimit) => change({ do: 'choose', values: { entriesLimit } })}
              enabled={!areRulesLocked}
              canSelect={(count) => count >= ownEntriesCount}
            />
          </SettingSection>
          <SettingSection
            title={total}
            explanation={t('maximumTotalAbout', { entries: words.format.formatNoun(entries) })}
          >
            {!isSlateLive && (
              <OptionSwitch
                label={total}
                options={[
                  [false, t('noLimit')],
                  [true, t('custom')],
                ]}
                selected={isLimited}
                onSelect={(isLimited) => change({ do: 'choose', values: { isLimited } })}
                enabled={!areRulesLocked}
              />
            )}
            {isLimited && (
              <NumberStepper
                label={total}
                value={plan.rostersLimit}
                min={plan.minRostersLimit}
                max={plan.maxRostersLimit}
                onChange={(rostersLimit) => change({ do: 'choose', values: { rostersLimit } })}
              />
            )}
          </SettingSection>
        </>
      )}
    </>
  );
}
