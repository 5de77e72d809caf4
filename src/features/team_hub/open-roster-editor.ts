// What a tap on the card of a team does: it opens its page, or says why there is nothing to pick yet.
import { entryEditor, goTo } from '../../foundation/destinations';
import { whileHere } from '../../foundation/navigation';
import type { EditMode } from '../../foundation/routes';
import { competitionScope } from '../../foundation/scope';
import type { AppText } from '../../l10n';
import { isUpcoming, pricingLaunchBefore } from '../../shared/game-period-status';
import type { CardPeriod } from './card-period';
import { showTeamPickingDisabled } from './picking-disabled';

interface WantedEditor {
  type: 'team' | 'lineup';
  slot: number;
  period: CardPeriod | undefined;
  /** By the period when left out. */
  mode?: EditMode;
  /** The tab that is open at first: "stats", "points", "games" or "activity". */
  details?: string;
}

export async function openRosterEditor(t: AppText, { type, slot, period, ...options }: WantedEditor) {
  const { season } = competitionScope.getState();
  const launch = pricingLaunchBefore(period, season);
  if (season && launch && !launch.isOver)
    return (await whileHere(import('./dynamic-pricing-notices')))?.showLaunchSoon(launch.at, season);
  if (season?.isRosterPickingDisabled && period && isUpcoming(period)) return showTeamPickingDisabled(t, season);
  return goTo(entryEditor(type, slot, { period, ...options }));
}
