// What users hear of dynamic pricing around its launch: why teams can't be changed yet, and once what it means.
import { showModalOnce } from '../../foundation/settings';
import { useSport } from '../../foundation/sport';
import { useFormat, useText } from '../../l10n';
import type { Season } from '../../models/season';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { showAppModal } from '../../ui/kit/overlays';
import { DynamicPricingLaunchCard } from '../../ui/shell/season-notices';

type OfSeason = Pick<Season, 'competitionUuid' | 'uuid'>;

/** Who waits until the launch hears what begins now. */
export async function showLaunchSoon(at: Date, season: OfSeason) {
  const hasLaunched = await showAppModal<boolean>((close) => <LaunchSoon at={at} onLaunch={() => close(true)} />);
  if (hasLaunched) await showLaunchOnce(season);
}

export const showLaunchOnce = ({ competitionUuid, uuid }: OfSeason) =>
  showModalOnce(`dynamic_price_launched:${competitionUuid}:${uuid}`, () => <Launched />);

const small = { height: 'auto', width: 480, fullScreen: false } as const;

function LaunchSoon({ at, onLaunch }: { at: Date; onLaunch: () => void }) {
  const t = useText();
  const { formatNoun } = useFormat();
  const { gamePeriodWord } = useSport();
  return (
    <ModalPanel title={t('dynamicPricing')} {...small}>
      <DynamicPricingLaunchCard launchesAt={at} onLaunch={onLaunch} />
      <p>{t('secondPeriodOpensLater', { period: formatNoun(gamePeriodWord) })}</p>
    </ModalPanel>
  );
}

function Launched() {
  const t = useText();
  return (
    <ModalPanel title={t('dynamicPricing')} {...small}>
      <p>{t('dynamicPricingMeaning')}</p>
    </ModalPanel>
  );
}
