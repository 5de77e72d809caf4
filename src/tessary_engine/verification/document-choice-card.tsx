// Asks for the type of the document, and whether to photograph it or to upload a file.
import { useAccountText } from '../../l10n';
import { KitButton } from '../../ui/kit/kit-button';
import { SelectField } from '../../ui/kit/select-field';
import { CountryField } from '../form/field-input';
import { documentTypeDisplayName } from './document-name';
import { documentRules } from './document-rules';
import { StepCard } from './step-card';
import type { ChosenDocument, DocumentChoice } from './use-document-choice';
import type { PictureFlow } from './use-pictures';

/**
 * Holds no state of its own: the chosen values come in through chosenDocument, and changes go out
 * through choice. The two buttons only start the steps of flow.
 */
export function DocumentChoiceCard({
  chosenDocument,
  choice,
  flow,
}: {
  chosenDocument: ChosenDocument;
  choice: DocumentChoice;
  flow: PictureFlow;
}) {
  const t = useAccountText();
  // An empty type means that nothing is chosen yet, and keeps both buttons disabled. For a face
  // there is no field to choose it, so it must come in already set.
  const { kind, type, countryId } = chosenDocument;
  // The kind decides on the card: "identity" adds the nationality, and a face gets a line of
  // guidance in place of the list of types.
  const { step, isFace } = documentRules[kind];
  // The list offers just these types, in this order, each under its translated name.
  const { types, chooseCountry, chooseType } = choice;
  return (
    <StepCard step={step}>
      {isFace && <p>{t('showFaceToCamera')}</p>}
      {kind === 'identity' && (
        <CountryField
          name="nationality"
          label={t('nationality')}
          value={countryId}
          onChange={(id) => chooseCountry(String(id))}
          enabled
        />
      )}
      {!isFace && (
        <SelectField
          label={t('typeOfDocument')}
          placeholder={t('selectDocumentType')}
          value={type}
          onChange={chooseType}
          options={types.map((value) => ({ value, label: documentTypeDisplayName(t, value) }))}
        />
      )}
      <KitButton
        size="lg"
        expanded
        icon="camera"
        label={t('takePicture')}
        enabled={type !== ''}
        onPress={flow.photograph}
      />
      <KitButton
        kind="outlined"
        size="lg"
        expanded
        icon="upload"
        label={t('upload')}
        enabled={type !== ''}
        onPress={flow.chooseFile}
      />
    </StepCard>
  );
}
