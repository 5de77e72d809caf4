// Shows the latest picture, so that the user can check its quality.
import { useEffect, useState } from 'react';
import { useAccountText } from '../../l10n';
import { Icon } from '../../ui/kit/icon';
import { InfoBox } from '../../ui/kit/info-box';
import { KitButton } from '../../ui/kit/kit-button';
import { RemoteImage } from '../../ui/kit/remote-image';
import { documentTypeDisplayName } from './document-name';
import { papers } from './papers';
import type { Picture } from './pictures';
import styles from './preview-card.module.css';
import { StepCard } from './step-card';
import type { Paper } from './use-paper';
import type { PictureFlow } from './use-pictures';

export function PreviewCard({ paper, flow }: { paper: Paper; flow: PictureFlow }) {
  const t = useAccountText();
  const { step, photoRule } = papers[paper.kind];
  const { front, back = front } = flow.pictures;
  const name = documentTypeDisplayName(t, paper.type);
  const url = usePictureUrl(back);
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

/** The URL of a file that isn't sent yet exists only while it is shown. */
function usePictureUrl(picture: Picture | undefined) {
  const file = picture?.file;
  const [url, setUrl] = useState<string>();
  useEffect(() => {
    if (!file) return setUrl(undefined);
    const made = URL.createObjectURL(file);
    setUrl(made);
    return () => URL.revokeObjectURL(made);
  }, [file]);
  return file ? url : picture?.url;
}
