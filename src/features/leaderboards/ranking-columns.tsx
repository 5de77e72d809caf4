// The columns of a leaderboard: as many as a phone shows without scrolling sideways.
import { useMemo } from 'react';
import { useSeason } from '../../foundation/season/scope';
import { useSport } from '../../foundation/season/sport';
import { type SportRules, useFormat, useText } from '../../l10n';
import { type OptionalBoosterKind, optionalBoosterKinds, playedBoostersOf } from '../../shared/boosters';
import { rosterTypeOf } from '../../shared/games';
import { BoosterBadge } from '../../ui/kit/booster-badge';
import { CountryFlag } from '../../ui/kit/country-flag';
import { Icon } from '../../ui/kit/icon';
import { RowName } from '../../ui/kit/row-name';
import type { StatColumn } from '../../ui/kit/stat-table';
import { type Entrant, isSameEntrant, type LeaderboardGame, type Ranking } from './leaderboard-view';
import styles from './rankings-table.module.css';

interface EntrantCount {
  game: LeaderboardGame;
  /** How many entrants there are, or how many were found. */
  count: number | undefined;
  /**
   * Puts a "+" after the count: 50 entrants with more to come are shown as "50+".
   */
  hasMore?: boolean;
}

interface ColumnOptions extends EntrantCount {
  /** Shows which boosters are left, not which were played. */
  isOverall: boolean;
  /**
   * Even an empty list counts as comparing and gives each name a checkbox; only undefined hides
   * them.
   */
  compared: readonly Entrant[] | undefined;
}

/**
 * The heading of the name column. An undefined count gives "-" without a "+", whatever hasMore
 * says, while 0 is a known count and is formatted as a number.
 */
export function useCountLabel({ game, count, hasMore }: EntrantCount): string {
  const t = useText();
  const { formatDecimal } = useFormat();
  return t('shownEntrants', {
    items: t(`${rosterTypeOf(game)}s`),
    count: count === undefined ? '-' : formatDecimal(count) + (hasMore ? '+' : ''),
  });
}

/**
 * Adds the count to the name column last. When only the count changes, the name column alone
 * becomes a new object: the other columns and all cell functions stay the same, so the list of
 * columns isn't built anew for each search result.
 */
export function useRankingColumns({ count, hasMore, ...options }: ColumnOptions): StatColumn<Ranking>[] {
  const label = useCountLabel({ game: options.game, count, hasMore });
  const columns = useColumnsWithoutCount(options);
  return useMemo(() => columns.map((column) => (column.isName ? { ...column, label } : column)), [columns, label]);
}

/** Memoized without the count, which changes with each search. */
function useColumnsWithoutCount({
  game,
  isOverall,
  compared,
}: Omit<ColumnOptions, 'count' | 'hasMore'>): StatColumn<Ranking>[] {
  const t = useText();
  const sport = useSport();
  const { formatCompact, formatPoints } = useFormat();
  const isPlayedWithTeams = rosterTypeOf(game) === 'team'; // lineups play without these boosters
  // Undefined without a season. It is only passed on to the boosters' tooltips, but has to be a
  // dependency of the memo below, or these would keep the old number.
  const substitutions = useSeason()?.substitutionsPerGameweekWithWildcard;
  // `compared` is a dependency because the name cells close over it: ticking an entrant has to
  // give new cell functions, or the checkboxes would show the previous choice.
  return useMemo(() => {
    // The parameter type is borrowed from isSameEntrant, as the module of that function doesn't
    // export it. A user and a slot are enough, so the name cell can pass a ranking that lacks
    // other fields.
    const isCompared = (ranking: Parameters<typeof isSameEntrant>[1]) =>
      compared?.some((one) => isSameEntrant(one, ranking));
    const booster = (kind: OptionalBoosterKind): StatColumn<Ranking> => ({
      id: kind,
      label: sport.boosterAbbreviation(kind),
      explanation: sport.boosterTooltip(kind, substitutions),
      width: 36,
      align: 'center',
      cell: (ranking) => {
        // Null alone means that the booster wasn't played; any other value, also a falsy one,
        // counts as played.
        const isPlayed = playedBoostersOf(ranking)[kind] !== null;
        return <BoosterMark kind={kind} sport={sport} isPlayed={isPlayed} isOverall={isOverall} />;
      },
    });
    // The widths are 142 for the name and 58 for the points, and each booster adds 36. Another
    // column, or a wider one, takes from the room that the table has without scrolling sideways.
    return [
      {
        id: 'name',
        label: '',
        width: 142,
        isName: true,
        // `ranking` is what remains after the four named fields are taken out. It has to keep
        // userId and slot, which isCompared reads, so don't take these out here. A position of 0
        // or less means no rank and is shown as "-".
        cell: ({ position, teamName, username, countryId, ...ranking }) => (
          <RowName
            wraps
            picture={
              <>
                {compared && <Icon name={isCompared(ranking) ? 'checkboxOn' : 'checkboxOff'} size={20} />}
                <span className={styles.rank}>{position > 0 ? formatCompact(position) : '-'}</span>
              </>
            }
            detail={
              <>
                {countryId && <CountryFlag code={countryId} border className={styles.flag} />} {username}
              </>
            }
          >
            {teamName}
          </RowName>
        ),
      },
      ...(isPlayedWithTeams ? optionalBoosterKinds.map(booster) : []),
      { id: 'points', label: t('points'), width: 58, align: 'end', cell: ({ points }) => formatPoints(points) },
    ];
  }, [t, sport, formatCompact, formatPoints, isPlayedWithTeams, isOverall, compared, substitutions]);
}

interface BoosterMarkProps {
  kind: OptionalBoosterKind;
  sport: SportRules;
  isPlayed: boolean;
  isOverall: boolean;
}

/** Over a season a booster is in its colours as long as it is left, in a game period when it is played. */
function BoosterMark({ kind, sport, isPlayed, isOverall }: BoosterMarkProps) {
  const t = useText();
  // Only a game period has the dash. Over a season, a booster that isn't played is the one still
  // left, so it goes on to a badge.
  if (!isPlayed && !isOverall) return '-';
  // Over a season, a played booster gets an inactive badge with the count "0", and one that is
  // left an active badge with "1". In a game period only played ones get here, and their badge is
  // active and has no count.
  const label = sport.boosterName(kind) + t(isPlayed ? 'usedSuffix' : 'availableSuffix');
  return (
    <BoosterBadge
      kind={kind}
      sport={sport}
      label={label}
      display={kind === 'wildcard' ? 'image' : 'text'}
      isActive={!isOverall || !isPlayed}
      count={isOverall ? String(Number(!isPlayed)) : undefined}
      size={isOverall ? 26 : 18}
    />
  );
}
