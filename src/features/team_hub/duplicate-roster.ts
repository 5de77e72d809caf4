// Copies a team into a free slot.
import type { Roster } from '../../data/reads';
import { operate, refetchList } from '../../foundation/store/use-store';
import { type AppText, gameKindLabel, type KitText } from '../../l10n';
import { firstErrorMessage } from '../../shared/errors';
import { rosterName } from '../../shared/rosters';
import { showConfirmDialog } from '../../ui/kit/confirm-dialog';
import { showSnackMessage } from '../../ui/kit/snacks';
import { wasSavedDespiteError } from './rename-roster';
import { slotsWith } from './roster-slots';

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

type Copy = ReturnType<typeof copyOf>;

/**
 * Refetches the teams first: another device may have changed this one, or filled the free slot, and the copy would overwrite that team.
 * `sent` is a copy that seemed to fail, but may have been saved.
 */
export async function duplicateRoster(
  t: AppText,
  kit: KitText,
  slotCount: number,
  team: Roster,
  sent?: Copy,
): Promise<void> {
  const { competitionUuid, seasonUuid, gamePeriodId } = team;
  const type = team.type === 'lineup' ? 'lineup' : 'team';
  const name = rosterName(team);
  const item = gameKindLabel(t, team.type);
  const showSuccess = () => showSnackMessage(t('itemDuplicated', { item, name }));
  let draft = sent;
  try {
    const { rows, error } = await refetchList('rosters', { competitionUuid, seasonUuid, type, gamePeriodId });
    if (error) throw error;
    if (rows.some((one) => one.slot === sent?.slot && rosterName(one) === sent.name)) return showSuccess();
    const { freeSlot } = slotsWith(rows, slotCount);
    if (!freeSlot) return;
    const latestTeam = rows.find(({ slot }) => slot === team.slot) ?? team;
    draft = copyOf(latestTeam, freeSlot, t('copyOf', { name: rosterName(latestTeam) }));
    await operate('saveRoster', { competitionUuid, seasonUuid, draft });
    showSuccess();
  } catch (error) {
    if (draft && (await wasSavedDespiteError(error, draft.name, { ...team, slot: draft.slot }))) return showSuccess();
    const wantsRetry = await showConfirmDialog({
      title: t('itemNotSaved', { item }),
      message: firstErrorMessage(error) || kit('notSaved'),
      confirmLabel: kit('tryAgain'),
      cancelLabel: t('close'),
    });
    if (wantsRetry) await duplicateRoster(t, kit, slotCount, team, draft);
  }
}
