// What the tabs of a team's page are told.
import type { ShownRoster } from '../../foundation/shown-roster';
import type { GamePeriod } from '../../models/game-period';

export interface HubPanelProps {
  type: 'team' | 'lineup';
  slot: number;
  /** The game period that the page is about; none for the whole season. */
  period: Pick<GamePeriod, 'id' | 'parentId' | 'name' | 'state'> | undefined;
  /** As it is saved; none where the slot has no team. */
  roster: ShownRoster | undefined;
  /** The page already shows the sum of the points. */
  hasSummary?: boolean;
}
