// The quick swap over any page. `openQuickSwapSheet({ type: 'team', gamePeriodId })` opens it; with a `player`, he is chosen already.
import { useText } from '../../l10n';
import { ModalPanel } from '../../ui/kit/modal-panel';
import type { ShownPlayer } from '../players';
import type { SwapTask } from './quick-swap-state';
import { QuickSwapView } from './quick-swap-view';

export interface QuickSwapSheetProps extends SwapTask {
  player?: ShownPlayer;
}

export function QuickSwapSheet({ onDone, ...props }: QuickSwapSheetProps & { onDone: () => void }) {
  const t = useText();
  return (
    <ModalPanel title={t('quickSwap')} padded={false} width={900} height={720}>
      <QuickSwapView {...props} isSheet onDone={onDone} />
    </ModalPanel>
  );
}
