// All choices, in a sheet over the wizard. As the review of a new game, it resolves to true if the user presses "Create".
import { useText } from '../../l10n';
import { KitButton } from '../../ui/kit/kit-button';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { type OverlayScreen, showAppModal } from '../../ui/kit/overlays';
import { StepList } from './steps-panel';

export const showSummary = (screen: OverlayScreen | undefined, isReview: boolean) =>
  showAppModal<boolean>((close) => <SummarySheet isReview={isReview} onDone={close} />, {
    name: 'game_editor_summary_modal',
    sheet: true,
    screen,
  });

function SummarySheet({ isReview, onDone }: { isReview: boolean; onDone: (isConfirmed?: boolean) => void }) {
  const t = useText();
  return (
    <ModalPanel
      title={t(isReview ? 'reviewAndCreate' : 'summary')}
      height="auto"
      fullScreen={false}
      padded={false}
      footer={isReview && <KitButton size="lg" expanded label={t('create')} onPress={() => onDone(true)} />}
    >
      <StepList isReview={isReview} onChosen={onDone} />
    </ModalPanel>
  );
}
