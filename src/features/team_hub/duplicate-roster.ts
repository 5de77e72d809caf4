// Copies a team into a free slot. The original stays as it is.
import type { Roster } from '../../data/reads';
import { operate } from '../../foundation/use-store';
import { type AppText, gameKindLabel, type KitText } from '../../l10n';
import { firstErrorMessage } from '../../shared/errors';
import { rosterName } from '../../shared/rosters';
import { showConfirmDialog } from '../../ui/kit/confirm-dialog';
import { showSnackMessage } from '../../ui/kit/snacks';
import { hasArrived } from './arrived-team';

/** The copy has no id: with one, the back end would write over the original. */
const copyOf = (team: Roster, slot: number, name: string) => ({
  name,
  slot,
  type: team.type,
  gamePeriodId: team.gamePeriodId,
  userId: team.userId,
  userExternalId: team.userExternalId,
  turboPlayerId: team.turboPlayerId,
  megaPlayerId: team.megaPlayerId,
  megaBoosterId: team.megaBoosterId,
  wildcardBoosterId: team.wildcardBoosterId,
  teamValue: team.teamValue,
  budget: team.budget,
  remainingBudget: team.remainingBudget,
  pickedPlayers: team.pickedPlayers.map(({ playerId, teamId, pitchPositionId, gamePeriodId, slot, price }) => ({
    playerId,
    teamId,
    pitchPositionId,
    gamePeriodId,
    slot,
    price,
  })),
});

export async function duplicateRoster(t: AppText, kit: KitText, slot: number, team: Roster): Promise<void> {
  const { competitionUuid, seasonUuid } = team;
  const name = rosterName(team);
  const item = gameKindLabel(t, team.type);
  const draft = copyOf(team, slot, t('copyOf', { name }));
  const praise = () => showSnackMessage(t('itemDuplicated', { item, name }));
  try {
    await operate('saveRoster', { competitionUuid, seasonUuid, draft });
    praise();
  } catch (error) {
    if (await hasArrived(error, draft.name, { ...team, slot })) return praise();
    const wantsMore = await showConfirmDialog({
      title: t('itemNotSaved', { item }),
      message: firstErrorMessage(error) || kit('notSaved'),
      confirmLabel: kit('tryAgain'),
      cancelLabel: t('close'),
    });
    if (wantsMore) await duplicateRoster(t, kit, slot, team);
  }
}
