// Opens the sheet of a booster: what it does, and whom it is played on. Closed without a choice, it leaves the team as it was.
import { useScreen, useScreenStore } from '../../foundation/screen-state';
import { useStore } from '../../foundation/use-store';
import type { BoosterKind } from '../../shared/boosters';
import { KitButton } from '../../ui/kit/kit-button';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { showAppModal } from '../../ui/kit/overlays';
import { RosterPitch } from '../pitch';
import { isEligibleForBooster } from './picks';
import { currentPicks, teamPicker } from './team-picker';

export function useBoosterSheet() {
  const picker = useScreenStore(teamPicker);
  /** Resolves to whether the user confirmed. */
  return async (kind: BoosterKind): Promise<boolean> => {
    const { history } = picker.getState();
    const answer = await showAppModal<boolean>(
      (close) => (
        <teamPicker.context value={picker}>
          <BoosterSheet kind={kind} onDone={() => close(true)} />
        </teamPicker.context>
      ),
      { name: 'BoosterModal' },
    );
    if (!answer) picker.getState().restore(history);
    return answer ?? false;
  };
}

function BoosterSheet({ kind, onDone }: { kind: BoosterKind; onDone: () => void }) {
  const picker = useScreenStore(teamPicker);
  const { slot, season } = picker.getState().task;
  const picks = useScreen(teamPicker, currentPicks);
  const boosters = useStore('boosters', { competitionUuid: season.competitionUuid, seasonUuid: season.uuid, slot });
  const booster = boosters.rows.find(({ type }) => type === kind);
  if (!booster) return null;
  return (
    <ModalPanel title={kind} footer={<KitButton label="Done" onPress={onDone} />}>
      <RosterPitch
        type="team"
        slots={picks.slots}
        isSelectable={(one) => isEligibleForBooster(picks, booster, one as never)}
        onTap={({ player }) => player && picker.getState().boostPlayer(booster, player.id)}
      />
    </ModalPanel>
  );
}
