// What the tabs of a team's page are told.
import type { ReadRow } from '../../data/reads';
import type { GamePeriod } from '../../models/game-period';

export type HubRoster = ReadRow<'roster'>;

export interface HubPanelProps {
  type: 'team' | 'lineup';
  slot: number;
  /** The game period that the page is about; none for the whole season. */
  period: Pick<GamePeriod, 'id' | 'parentId' | 'state'> | undefined;
  /** As it is saved; none where the slot has no team. */
  roster: HubRoster | undefined;
  /** The page already shows the sum of the points. */
  hasSummary?: boolean;
}
