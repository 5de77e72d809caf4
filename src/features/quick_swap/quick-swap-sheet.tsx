import { useText } from '../../l10n';
import { ModalPanel } from '../../ui/kit/modal-panel';
import type { ShownPlayer } from '../players';
import { FixturesButton } from '../schedule';
import type { TeamsRef } from './quick-swap-state';
import { QuickSwapView } from './quick-swap-view';

export interface QuickSwapSheetProps extends TeamsRef {
  /** Chosen at first: as the player to replace if he is in a team, else as the replacement. */
  player?: ShownPlayer;
}

export function QuickSwapSheet({ player, ...props }: QuickSwapSheetProps & { onDone: () => void }) {
  const t = useText();
  return (
    <ModalPanel
      title={t('quickSwap')}
      actions={<FixturesButton gamePeriodId={props.gamePeriodId} />}
      padded={false}
      width={900}
      height={720}
    >
      <QuickSwapView {...props} players={[player ?? null, null]} isSheet />
    </ModalPanel>
  );
}
