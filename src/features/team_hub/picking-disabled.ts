// Explains why no team can be picked now: the back end is under maintenance, or qualifying isn't over yet.
import type { AppText } from '../../l10n';
import type { Season } from '../../models/season';
import { showInfoDialog } from '../../ui/kit/confirm-dialog';

export const pickingDisabledTitle = (t: AppText, { isLocked }: Pick<Season, 'isLocked'>) =>
  t(isLocked ? 'pickingAfterQualifying' : 'pickingDisabled');

export const showTeamPickingDisabled = (t: AppText, season: Pick<Season, 'isLocked'>) =>
  showInfoDialog({
    title: pickingDisabledTitle(t, season),
    message: t(season.isLocked ? 'pickingAfterQualifyingMessage' : 'pickingDisabledMessage'),
  });
