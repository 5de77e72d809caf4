// Shows the latest picture, so that the user can check its quality.
import { useEffect, useState } from 'react';
import { useAccountText } from '../../l10n';
import { Icon } from '../../ui/kit/icon';
import { InfoBox } from '../../ui/kit/info-box';
import { KitButton } from '../../ui/kit/kit-button';
import { RemoteImage } from '../../ui/kit/remote-image';
import { documentTypeDisplayName } from './document-name';
import { documentRules } from './document-rules';
import type { Picture } from './pictures';
import styles from './preview-card.module.css';
import { StepCard } from './step-card';
import type { ChosenDocument } from './use-document-choice';
import type { PictureFlow } from './use-pictures';

/**
 * `flow.goOn` sends the picture if it is still unsent and then moves to the next side or step, so
 * after a failed upload "continue" is also the retry.
 */
export function PreviewCard({ chosenDocument, flow }: { chosenDocument: ChosenDocument; flow: PictureFlow }) {
  const t = useAccountText();
  const { step, photoRule } = documentRules[chosenDocument.kind];
  // The back is the latest picture if there is one; if it is undefined, the default in the pattern
  // takes the front.
  const { front, back: latestPicture = front } = flow.pictures;
  const name = documentTypeDisplayName(t, chosenDocument.type);
  const url = usePictureUrl(latestPicture);
  return (
    <StepCard step={step} title={t('checkQuality')}>
      <p>{t(photoRule, { document: name })}</p>
      <RemoteImage
        key={url}
        src={url}
        alt={name}
        eager
        className={styles.picture}
        placeholder={
          <span className={styles.missing}>
            <Icon name="image" size={48} />
          </span>
        }
      />
      {flow.failure && <InfoBox tone="negative">{flow.failure}</InfoBox>}
      <KitButton size="lg" expanded label={t('continue')} busy={flow.isBusy} onPress={flow.goOn} />
      <KitButton kind="text" expanded label={t('tryAgain')} enabled={!flow.isBusy} onPress={flow.startAgain} />
    </StepCard>
  );
}

/** The URL of a local file exists only while it is shown. */
function usePictureUrl(picture: Picture | undefined) {
  // A picture of this visit has a `file`, whereas one of an earlier visit has only the service's
  // `url`.
  const file = picture?.file;
  const [url, setUrl] = useState<string>();
  // The object URL is made in an effect, so a file has no URL yet in the first render.
  useEffect(() => {
    if (!file) return setUrl(undefined);
    const newUrl = URL.createObjectURL(file);
    setUrl(newUrl);
    // Runs when the file changes or the card unmounts. Without it, the browser would hold on to
    // the file's data for as long as the page's document lives.
    return () => URL.revokeObjectURL(newUrl);
  }, [file]);
  return file ? url : picture?.url;
}
