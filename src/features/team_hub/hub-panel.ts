// What each tab of a team's page gets.
import type { ShownRoster } from '../../foundation/season/shown-roster';
import type { GamePeriod } from '../../models/game-period';

export interface HubPanelProps {
  type: 'team' | 'lineup';
  slot: number;
  /** Undefined for the whole season. */
  period: Pick<GamePeriod, 'id' | 'parentId' | 'name' | 'state'> | undefined;
  /** The saved team. Undefined if the slot has none. */
  roster: ShownRoster | undefined;
  /** The page already shows the sum of the points. */
  hasSummary?: boolean;
}
