// `PeriodSelectorBar` is a header's row that chooses the game period which the page is about. The choice stands in the address.
import type { ReactNode } from 'react';
import type { Params } from '../../foundation/address';
import { entryEditor, goTo } from '../../foundation/destinations';
import { currentPlace, navigate, useQuery } from '../../foundation/navigation';
import { openPeriodId, useSeason } from '../../foundation/scope';
import { useFormat, useKitText, useText } from '../../l10n';
import type { GamePeriod } from '../../models/game-period';
import { OVERALL } from '../../shared/rosters';
import { useBreakpoint } from '../kit/breakpoints';
import { GamePeriodLabel } from '../kit/game-period-label';
import { Icon, type IconName } from '../kit/icon';
import { KitButton } from '../kit/kit-button';
import { Skeleton } from '../kit/skeleton';
import styles from './period-selector-bar.module.css';

type Period = Pick<GamePeriod, 'id' | 'parentId' | 'name' | 'shortName' | 'state' | 'isCancelled' | 'startsAt'>;

interface PeriodSelectorBarProps {
  /** Missing while they are loading. */
  periods: readonly Period[] | undefined;
  /** For the page of one team: its editor opens for the chosen period. */
  entry?: { type: 'team' | 'lineup'; slot: number };
  /** The periods are parts of longer ones. */
  isSlate?: boolean;
  icon?: IconName;
  /** At the end of the row, where there is room. */
  actions?: ReactNode;
}

function choose({ entry, isSlate }: PeriodSelectorBarProps, period: Period) {
  if (entry) return goTo(entryEditor(entry.type, entry.slot, { period }));
  const place = currentPlace();
  const chosen: Params = isSlate ? { period: period.parentId ?? '', slate: period.id } : { period: period.id };
  return place && navigate(place.name, { query: { ...place.query, ...chosen } });
}

export function PeriodSelectorBar(props: PeriodSelectorBarProps) {
  const { periods, isSlate, icon, actions } = props;
  const t = useText();
  const kit = useKitText();
  const { formatDate } = useFormat();
  const season = useSeason();
  const query = useQuery();
  const isWide = useBreakpoint() >= 768;
  const selectedId = (isSlate ? query.slate : query.period) ?? (season && openPeriodId(season));
  const selected = periods?.find(({ id }) => id === selectedId);
  const startOf = ({ startsAt }: Period) => (startsAt ? formatDate('day', startsAt) : kit('toBeConfirmed'));
  const nameOf = ({ name, shortName }: Period) => (isWide ? name : shortName) ?? name ?? '';

  return (
    <div className={styles.bar}>
      <KitButton
        kind="text"
        variant="dark"
        size="custom"
        className={styles.field}
        enabled={Boolean(periods?.length)}
        aria-label={`${t('selectPrefix')}${selected?.name ?? ''}`}
        menu={{
          width: 'anchor',
          entries: (periods ?? []).map((period) => ({
            value: period.id,
            label: nameOf(period),
            detail: period.id === OVERALL ? undefined : startOf(period),
            selected: period === selected,
          })),
          onSelected: (id) => {
            const period = periods?.find((candidate) => candidate.id === id);
            if (period) void choose(props, period);
          },
        }}
      >
        {icon && <Icon name={icon} size={20} />}
        <span className={styles.name}>
          <Skeleton loading={!periods} width={120}>
            {selected ? nameOf(selected) : t('selectPrefix')}
          </Skeleton>
        </span>
        {(selected || !periods) && <GamePeriodLabel period={selected} season={season} />}
        <Icon name="chevronDown" size={20} />
      </KitButton>
      {isWide && actions}
    </div>
  );
}
