// Opens a team's page, or a dialog that says why the team can't be picked yet.
import { entryEditor, goTo } from '../../foundation/navigation/destinations';
import { whileHere } from '../../foundation/navigation/navigation';
import type { EditMode } from '../../foundation/navigation/routes';
import { competitionScope } from '../../foundation/season/scope';
import type { AppText } from '../../l10n';
import { isUpcoming, pricingLaunchOf } from '../../shared/game-period-status';
import type { CardPeriod } from './card-period';
import { showTeamPickingDisabled } from './picking-disabled';

interface WantedEditor {
  type: 'team' | 'lineup';
  slot: number;
  period: CardPeriod | undefined;
  /** Depends on the period if undefined. */
  mode?: EditMode;
  /** The tab that is open at first: "stats", "points", "games" or "activity". */
  details?: string;
}

export async function openRosterEditor(t: AppText, { type, slot, period, ...options }: WantedEditor) {
  const { season } = competitionScope.getState();
  const launch = pricingLaunchOf(period, season);
  if (season && launch && !launch.isOver)
    return (await whileHere(import('./dynamic-pricing-notices')))?.showLaunchSoon(launch.at, season);
  if (season?.isRosterPickingDisabled && period && isUpcoming(period)) return showTeamPickingDisabled(t, season);
  return goTo(entryEditor(type, slot, { period, ...options }));
}
