// The columns of a list of players. Each is also what the list can be sorted by.
import { useMemo } from 'react';
import type { ReadRow } from '../../data/reads';
import { useCompetitionLook } from '../../foundation/competition-look';
import { useCompetition, useSeason, useSeasonScope } from '../../foundation/scope';
import { useSport } from '../../foundation/sport';
import { useStore } from '../../foundation/use-store';
import { type AppText, type AppTextKey, type Formats, useFormat, useText } from '../../l10n';
import type { PlayerSortField } from '../../shared/player-list';
import { playerShortName, priceChange } from '../../shared/players';
import { PlayerImage } from '../../ui/kit/player-image';
import { PriceChangeLabel, PriceLabel } from '../../ui/kit/price-label';
import { RowName } from '../../ui/kit/row-name';
import { SentimentGauge } from '../../ui/kit/sentiment-gauge';
import type { StatColumn } from '../../ui/kit/stat-table';
import { TeamChip } from '../../ui/kit/team-image';
import { InMyTeamsBadge } from './in-my-teams-badge';
import styles from './player-columns.module.css';

export type ListedPlayer = ReadRow<'playersList'>;

type Column = Omit<StatColumn<ListedPlayer>, 'id' | 'label'> & { id: PlayerSortField; text: AppTextKey };

/** What the list shows of each player, the most wanted first: a phone shows as many as fit, and scrolls to the others. */
export function usePlayerColumns(): StatColumn<ListedPlayer>[] {
  const t = useText();
  const formats = useFormat();
  return useMemo(() => columnsIn(t, formats), [t, formats]);
}

function columnsIn(t: AppText, { formatPoints, formatShare }: Formats): StatColumn<ListedPlayer>[] {
  const figures: Column[] = [
    {
      id: 'price',
      text: 'price',
      width: 58,
      cell: (player) => (
        <span className={styles.price}>
          <PriceLabel amount={player.price} />
          <PriceChangeLabel amount={priceChange(player)} />
        </span>
      ),
    },
    { id: 'points', text: 'points', width: 48, cell: ({ seasonScore }) => formatPoints(seasonScore) },
    {
      id: 'picked_percentage',
      text: 'pickedPercentage',
      width: 52,
      cell: ({ pickedPercentage }) => formatShare(pickedPercentage),
    },
    {
      id: 'sentiment',
      text: 'sentiment',
      width: 84,
      cell: ({ probabilityPriceWillChange }) => <SentimentGauge value={probabilityPriceWillChange} showValue />,
    },
  ];
  return [
    {
      id: 'name',
      label: t('player'),
      width: 132,
      isName: true,
      sort: 'asc',
      cell: (player) => <PlayerName player={player} />,
    },
    ...figures.map(({ text, ...column }) => ({
      ...column,
      label: t(text),
      align: 'end' as const,
      sort: 'desc' as const,
    })),
  ];
}

function PlayerName({ player }: { player: ListedPlayer }) {
  const isRider = useCompetitionLook().playerPlaceholder === 'rider';
  return (
    <RowName
      picture={<PlayerImage player={player} isRider={isRider} width={36} />}
      detail={
        <>
          <TeamChip team={player.team} /> <InMyTeamsBadge playerId={player.id} />
        </>
      }
    >
      {playerShortName(player)}
    </RowName>
  );
}

/** Everything that the list can be sorted by, also what has no column. */
export function useSortOptions(positionId: string | undefined) {
  const t = useText();
  const sport = useSport();
  const season = useSeason();
  const competition = useCompetition();
  const positions = useStore('pitchPositions', useSeasonScope()).rows;
  const position = positions.find(({ id }) => id === positionId);
  const options: [PlayerSortField, string][] = [
    ['name', t('name')],
    ['team', t('team')],
    ['price', t('price')],
    ['picked_percentage', t('pickedPercentage')],
    ['points', t('points')],
    ...(competition?.features.includes('fixtures') ? [['fixtures', t('fixtures')] as [PlayerSortField, string]] : []),
    ['price_change', t('priceChange')],
    ['sentiment', t('sentiment')],
    ...(season?.streakTypes ?? [])
      .filter(({ targets }) => !position || targets[position.uuid] !== undefined)
      .map(({ id }): [PlayerSortField, string] => [`streak_${id}`, sport.streakName(id)]),
  ];
  return options.map(([field, label]) => ({
    field,
    label,
    direction: field === 'name' || field === 'team' ? ('asc' as const) : ('desc' as const),
  }));
}
