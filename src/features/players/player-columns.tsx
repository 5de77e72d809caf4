// The columns of a list of players, and what it can be sorted by.
import { type ReactNode, useMemo } from 'react';
import { useCompetitionLook } from '../../foundation/season/competition-look';
import { useCompetition, useSeason, useSeasonScope } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { useStore } from '../../foundation/store/use-store';
import { type AppText, type AppTextKey, type Formats, useFormat, useText } from '../../l10n';
import type { PlayerSortField } from '../../shared/player-list';
import { playerShortName, priceChange } from '../../shared/players';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { PlayerImage } from '../../ui/kit/player-image';
import { PositionBadge } from '../../ui/kit/position-badge';
import { PriceChangeLabel, PriceLabel } from '../../ui/kit/price-label';
import { RowName } from '../../ui/kit/row-name';
import { SentimentGauge } from '../../ui/kit/sentiment-gauge';
import type { StatColumn } from '../../ui/kit/stat-table';
import { PlayerStreaksList } from '../../ui/kit/streak-progress';
import { TeamChip } from '../../ui/kit/team-image';
import { InMyTeamsBadge } from './in-my-teams-badge';
import styles from './player-columns.module.css';
import { PlayerFollowToggle } from './player-follow-toggle';
import type { ShownPlayer } from './shown-player';

/**
 * What `usePlayerColumns` needs to know of a list. `day` and `sortField` decide which figures
 * there are and their order, `isNarrow` and the window's width how much room they get.
 */
interface ListKind {
  /** The id of the day, if the list is of one. It shows points per match, not those of the season. */
  day: string | undefined;
  /** All its players have the same position. */
  isOfPosition: boolean;
  /**
   * Compared with the ids of the figure columns, so both must use the same strings. A field that
   * starts with `streak_` stands for the one column with all streaks.
   */
  sortField: PlayerSortField;
  /** The list has less room than the window. */
  isNarrow?: boolean;
  /** Renders the price, if that depends on more than the player. */
  price?: PlayerCell;
}

type PlayerCell = (player: ShownPlayer) => ReactNode;

/**
 * Defined outside the hook, so that the default is the same function at every render and doesn't
 * invalidate the memoized columns.
 */
const plainPrice: PlayerCell = ({ price }) => <PriceLabel amount={price} />;

/**
 * The columns, the most important first: a phone shows as many as fit, and scrolls to the others. The one that the list is sorted by
 * is moved forward, so that it fits.
 */
export function usePlayerColumns({
  day,
  isOfPosition,
  sortField,
  isNarrow,
  price = plainPrice,
}: ListKind): StatColumn<ShownPlayer>[] {
  const t = useText();
  const formats = useFormat();
  // 0 while there is no season, which leaves out the streaks column.
  const streaksCount = useSeason()?.streakTypes.length ?? 0;
  const isWide = useBreakpoint() >= 768;
  // Needs both a wide window and a list that isn't narrow. A narrow list in a wide window gets the
  // compact order, but keeps its streaks, which depend on `isWide`.
  const isSpacious = isWide && !isNarrow;
  // `useSortOptions` builds these fields as `streak_` and the id of the streak type.
  const isByStreak = sortField.startsWith('streak_');
  // The array stays the same until a dependency changes. A caller that passes a new `price`
  // function at every render gets new columns every time.
  return useMemo(() => {
    // Order for a compact list: price, then the sorted figure, then the rest, which keep their
    // order because sorting is stable. Sorted by sentiment, the ranks 0, 2, 2, 1 give price,
    // sentiment, points, picked percentage. Sorted by name, nothing moves.
    const rankOf = ({ id }: Figure) => (id === 'price' ? 0 : id === sortField ? 1 : 2);
    const figures = figureColumns(formats, day !== undefined, price);
    // An array of one column or none, to be spread in one of two places: before the figures if the
    // list is sorted by a streak, otherwise at the end. On a phone it exists only in the first
    // case.
    const streaks = streaksCount && (isWide || isByStreak) ? [streaksColumn(t, streaksCount)] : [];
    return [
      {
        id: 'name',
        label: t('player'),
        width: 132,
        flex: isSpacious ? 3 : 1,
        isName: true,
        sort: 'asc',
        // The position is left out where all players share it.
        cell: (player) => <PlayerName player={player} day={day} hasPosition={!isOfPosition} />,
      },
      ...(isSpacious ? [followColumn] : []), // a narrow list has no room for the star
      ...(isByStreak ? streaks : []),
      ...(isSpacious ? figures : figures.toSorted((a, b) => rankOf(a) - rankOf(b))).map(({ text, ...column }) => ({
        ...column,
        label: t(text),
        align: 'end' as const,
        sort: 'desc' as const,
        flex: isSpacious ? 1 : undefined, // in a wide list, fixed columns would stand far from the name
      })),
      ...(isByStreak ? [] : streaks),
    ];
  }, [t, formats, day, isOfPosition, sortField, isByStreak, isSpacious, isWide, streaksCount, price]);
}

/**
 * A column before `usePlayerColumns` completes it: `text` is the key of its label, translated
 * there and not passed on.
 */
type Figure = Pick<StatColumn<ShownPlayer>, 'width' | 'cell'> & { id: PlayerSortField; text: AppTextKey };

/**
 * Returns four figures in the order of a wide list. The second one is points per match for a day
 * and season points otherwise, with ids to match, so that it can be found as the sorted one.
 */
const figureColumns = ({ formatPoints, formatShare }: Formats, isOfDay: boolean, price: PlayerCell): Figure[] => [
  {
    id: 'price',
    text: 'price',
    width: 58,
    // The change of price is shown for the season only, just as `useSortOptions` offers to sort by
    // it only there.
    cell: (player) => (
      <span className={styles.price}>
        {price(player)}
        {!isOfDay && <PriceChangeLabel amount={priceChange(player)} />}
      </span>
    ),
  },
  isOfDay
    ? {
        id: 'fppm',
        text: 'fppmAbbreviation',
        width: 48,
        cell: ({ scorePerGroupingEntity }) => formatPoints(scorePerGroupingEntity),
      }
    : { id: 'points', text: 'points', width: 48, cell: ({ seasonScore }) => formatPoints(seasonScore) },
  {
    id: 'picked_percentage',
    text: 'pickedPercentage',
    width: 52,
    cell: ({ pickedPercentage }) => formatShare(pickedPercentage),
  },
  {
    id: 'sentiment',
    text: 'sentiment',
    width: 58,
    cell: ({ probabilityPriceWillChange }) => (
      <SentimentGauge value={probabilityPriceWillChange} showValue showTooltip={false} className={styles.sentiment} />
    ),
  },
];

/**
 * The same object for all lists, as it depends on nothing. It has no `sort`, unlike the name and
 * the figures.
 */
const followColumn: StatColumn<ShownPlayer> = {
  id: 'star',
  label: '',
  width: 44,
  cell: (player) => <PlayerFollowToggle player={player} />,
};

/**
 * The width grows with the number of streak types, but is at least 48: one type gives 48, two give
 * 60, three give 90.
 */
const streaksColumn = (t: AppText, streakTypesCount: number): StatColumn<ShownPlayer> => ({
  id: 'streaks',
  label: t('streaks'),
  width: Math.max(48, 30 * streakTypesCount),
  align: 'end',
  cell: (player) => <Streaks player={player} />,
});

/**
 * A component and not part of `cell`, because it calls a hook and `cell` is a plain function.
 */
function Streaks({ player }: { player: ShownPlayer }) {
  return <PlayerStreaksList streaks={player.streaks} sport={useSport()} showTooltip={false} />;
}

/**
 * `day` is passed on to the badge, which then shows the user's lineups of that day and not his
 * teams.
 */
function PlayerName({ player, day, hasPosition }: { player: ShownPlayer; day?: string; hasPosition: boolean }) {
  const { hasBikes } = useCompetitionLook();
  const sport = useSport();
  const { team, pitchPosition } = player;
  return (
    <RowName
      picture={<PlayerImage player={player} hasBikes={hasBikes} width={36} />}
      detail={
        <>
          <TeamChip team={team} /> <InMyTeamsBadge playerId={player.id} day={day} />{' '}
          {hasPosition && pitchPosition && <PositionBadge>{sport.positionAbbreviation(pitchPosition)}</PositionBadge>}
        </>
      }
    >
      {playerShortName(player)}
    </RowName>
  );
}

/** Everything that the list can be sorted by, also what has no column. */
export function useSortOptions(positionId: string | undefined, isOfDay: boolean) {
  const t = useText();
  const sport = useSport();
  const season = useSeason();
  const competition = useCompetition();
  const positions = useStore('pitchPositions', useSeasonScope()).rows;
  // Undefined without a position filter, and also until the positions are loaded. All streak types
  // are offered then.
  const position = positions.find(({ id }) => id === positionId);
  // With a position, a streak type is offered only if it has a target for it. Targets are looked
  // up by the position's `uuid`, not its `id`, and a target of 0 counts, since only undefined is
  // left out.
  const options: [PlayerSortField, string][] = [
    ['name', t('name')],
    ['team', t('team')],
    ['price', t('price')],
    ['picked_percentage', t('pickedPercentage')],
    isOfDay ? ['fppm', t('fantasyPointsPerMatch')] : ['points', t('points')],
    ...(competition?.features.includes('fixtures') ? [['fixtures', t('fixtures')] as [PlayerSortField, string]] : []),
    ...(isOfDay ? [] : [['price_change', t('priceChange')] as [PlayerSortField, string]]),
    ['sentiment', t('sentiment')],
    ...(season?.streakTypes ?? [])
      .filter(({ targets }) => !position || targets[position.uuid] !== undefined)
      .map(({ id }): [PlayerSortField, string] => [`streak_${id}`, sport.streakName(id)]),
  ];
  // The direction agrees with `sort` of the columns: names start at A, figures with the highest.
  return options.map(([field, label]) => ({
    field,
    label,
    direction: field === 'name' || field === 'team' ? ('asc' as const) : ('desc' as const),
  }));
}
