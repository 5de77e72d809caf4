// Lets the user choose a file, and shows the progress while a file or photo is uploaded.
import { useRef } from 'react';
import { useAccountText } from '../../l10n';
import { KitButton } from '../../ui/kit/kit-button';
import { ProgressBar } from '../../ui/kit/progress-bar';
import { documentTypeDisplayName } from './document-name';
import { documentRules } from './document-rules';
import { acceptedFiles, MAX_MEGABYTES, sideToAdd } from './pictures';
import { StepCard } from './step-card';
import styles from './upload-card.module.css';
import type { ChosenDocument } from './use-document-choice';
import type { PictureFlow } from './use-pictures';

interface UploadCardProps {
  chosenDocument: ChosenDocument;
  flow: PictureFlow;
}

/**
 * Compared with undefined and not tested for truth, because an upload starts with a progress of 0,
 * which must show the bar already.
 */
export const UploadCard = (props: UploadCardProps) =>
  props.flow.progress === undefined ? <FileChoice {...props} /> : <Progress {...props} />;

/**
 * Asks for one file at a time and hands it to `flow.takeFile`, which checks it and starts the
 * upload at once. The hidden input is opened by a click from the visible button.
 */
function FileChoice({ chosenDocument, flow }: UploadCardProps) {
  const t = useAccountText();
  const input = useRef<HTMLInputElement>(null);
  const { step, fileRule } = documentRules[chosenDocument.kind];
  const document = documentTypeDisplayName(t, chosenDocument.type);
  const sides = { front: 'uploadFront', back: 'uploadBack' } as const;
  // Only a document with two sides names the side in its title: the front while there is no front
  // picture, then the back. All others get the general title.
  const title = t(chosenDocument.needsBack ? sides[sideToAdd(flow.pictures)] : 'uploadDocument', { document });
  return (
    <StepCard step={step} title={title}>
      <p>
        {t(fileRule, { document })} {t('fileRule', { limit: MAX_MEGABYTES })}
      </p>
      <input
        ref={input}
        type="file"
        hidden
        accept={acceptedFiles}
        onChange={({ target }) => {
          // The file is taken out before the input is cleared, since clearing also empties its
          // selection. If nothing was selected, `file` is undefined and nothing happens.
          const [file] = target.files ?? [];
          target.value = ''; // else choosing the same file again fires no event
          if (file) flow.takeFile(file);
        }}
      />
      <KitButton size="lg" expanded icon="upload" label={t('upload')} onPress={() => input.current?.click()} />
      <KitButton kind="text" expanded icon="camera" label={t('takePicture')} onPress={flow.photograph} />
    </StepCard>
  );
}

/**
 * The count is a fraction from 0 to 1, hence the total of 1: a progress of 0.5 fills half of the
 * bar.
 */
function Progress({ chosenDocument, flow }: UploadCardProps) {
  const t = useAccountText();
  return (
    <StepCard step={documentRules[chosenDocument.kind].step} title={t('uploadingFile')}>
      <p>{t('uploadTakesTime')}</p>
      <div className={styles.progress}>
        <span>{t('uploading')}</span>
        <ProgressBar label={t('uploading')} count={flow.progress} total={1} />
      </div>
    </StepCard>
  );
}
