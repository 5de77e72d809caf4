// `PeriodSelectorBar` is a header's row that chooses the page's game period. The choice stands in the address.
import type { ReactNode } from 'react';
import type { Params } from '../../foundation/navigation/address';
import { entryEditor, goTo } from '../../foundation/navigation/destinations';
import { currentLocation, navigate, useQuery } from '../../foundation/navigation/navigation';
import { openPeriodId, useSeason } from '../../foundation/season/scope';
import type { GamePeriod } from '../../models/game-period';
import { OVERALL } from '../../shared/rosters';
import { useBreakpoint } from '../kit/breakpoints';
import type { IconName } from '../kit/icon';
import { PeriodSelector, type ShownPeriod } from './period-selector';
import styles from './period-selector-bar.module.css';

type Period = ShownPeriod & Pick<GamePeriod, 'parentId'>;

interface PeriodSelectorBarProps {
  /** Missing while they are loading. */
  periods: readonly Period[] | undefined;
  /** The id of the chosen period. By default, the one in the address, or the open one. */
  selected?: string;
  /** For the page of one team: its editor opens for the chosen period, at the same tab. */
  entry?: { type: 'team' | 'lineup'; slot: number; details?: string };
  /** The periods are days of a weekend. The address has a day as `slate`. */
  isSlate?: boolean;
  /** Offers the whole season too. */
  hasOverall?: boolean;
  icon?: IconName;
  /** At the end of the row, where there is room. */
  actions?: ReactNode;
}

const overall = { id: OVERALL, parentId: null, state: 'results' };

function choose({ periods, entry, isSlate }: PeriodSelectorBarProps, id: string) {
  const period = id === OVERALL ? overall : periods?.find((candidate) => candidate.id === id);
  const location = currentLocation();
  if (!period || !location) return;
  if (entry) {
    const { type, slot, details } = entry;
    const editor = entryEditor(type, slot, { period, details, ...(id === OVERALL && { mode: 'view' }) });
    return goTo(editor, undefined, { replace: true, isChosen: true }); // "back" leads to where the team was opened
  }
  const periodQuery: Params = isSlate ? { period: period.parentId ?? '', slate: id } : { period: id };
  return navigate(location.name, { query: { ...location.query, ...periodQuery } }, { isChosen: true });
}

export function PeriodSelectorBar(props: PeriodSelectorBarProps) {
  const { periods, isSlate, hasOverall, icon, actions } = props;
  const season = useSeason();
  const query = useQuery();
  const isWide = useBreakpoint() >= 768;
  return (
    <div className={styles.bar}>
      <PeriodSelector
        periods={periods}
        selected={props.selected ?? (isSlate ? query.slate : query.period) ?? (season && openPeriodId(season))}
        onSelect={(id) => void choose(props, id)}
        hasOverall={hasOverall}
        icon={icon}
        className={styles.selector}
      />
      {isWide && actions}
    </div>
  );
}
