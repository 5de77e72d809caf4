// The columns of a report: who or what each line is about, and its figures.
import { type ReactNode, useMemo } from 'react';
import { useCompetitionLook } from '../../foundation/season/competition-look';
import { useSport } from '../../foundation/season/sport';
import {
  type AppText,
  type AppTextKey,
  type Formats,
  gameKindLabel,
  type SportRules,
  useFormat,
  useText,
} from '../../l10n';
import type { MultiplierKind } from '../../shared/boosters';
import { playerShortName } from '../../shared/players';
import { BoosterBadge } from '../../ui/kit/booster-badge';
import { CountryFlag } from '../../ui/kit/country-flag';
import { PlayerImage } from '../../ui/kit/player-image';
import { PriceChangeLabel, PriceLabel } from '../../ui/kit/price-label';
import { CircleImage } from '../../ui/kit/remote-image';
import { RowName } from '../../ui/kit/row-name';
import type { StatColumn } from '../../ui/kit/stat-table';
import { StreakProgressRow } from '../../ui/kit/streak-progress';
import { TeamChip, TeamImage } from '../../ui/kit/team-image';
import styles from './report-card.module.css';
import type { Figure, ReportLayout, ReportLine, Subject } from './reports';

/**
 * What the cells need from hooks, gathered once by `useReportColumns`. The tables below are plain
 * constants whose functions can't call hooks themselves, so each gets this as an argument.
 */
interface CellContext extends Formats {
  t: AppText;
  sport: SportRules;
  hasBikes: boolean;
  isNarrow: boolean;
}

/**
 * How one kind of subject fills the first column. `picture` and `owner` are optional, and a `name`
 * that comes out null or undefined is replaced by a dash in `useReportColumns`.
 */
interface SubjectColumn {
  label: (context: CellContext) => string;
  picture?: (line: ReportLine, context: CellContext) => ReactNode;
  name: (line: ReportLine, context: CellContext) => ReactNode;
  /** A team's user, or a player's team: a column of its own or, in a narrow window, a line under the name. */
  owner?: { label: AppTextKey; cell: (line: ReportLine, context: CellContext) => ReactNode };
}

/**
 * Typed by `Subject`, so a new subject in the layouts doesn't compile until it has an entry here.
 */
const subjects: Record<Subject, SubjectColumn> = {
  period: {
    label: ({ sport }) => sport.gamePeriodWord,
    picture: ({ gamePeriod }) => gamePeriod?.countryId && <CountryFlag code={gamePeriod.countryId} border />,
    // The short name is preferred, and the full name is used if there is none.
    name: ({ gamePeriod }) => gamePeriod?.shortName ?? gamePeriod?.name,
  },
  country: {
    label: ({ t }) => t('country'),
    picture: ({ countryId }) => <CountryFlag code={countryId} border />,
    name: ({ countryId }, { formatCountry }) => countryId && formatCountry(countryId),
  },
  league: {
    label: ({ t }) => t('league'),
    picture: ({ avatar }) => <CircleImage src={avatar} size={32} placeholder="league" />,
    name: ({ name }) => name,
  },
  roster: {
    label: ({ t }) => gameKindLabel(t, 'team'),
    name: ({ name }) => name,
    owner: {
      label: 'userName',
      // The flag is left out if the country is unknown, while a missing user name leaves a dash,
      // so the cell isn't blank.
      cell: ({ countryId, username }) => (
        <>
          {countryId && <CountryFlag code={countryId} border className={styles.flag} />} {username ?? '-'}
        </>
      ),
    },
  },
  player: {
    label: ({ sport }) => sport.playerWord,
    picture: ({ player }, { hasBikes }) => player && <PlayerImage player={player} hasBikes={hasBikes} width={30} />,
    // A line without a player object still shows the name it carries itself.
    name: ({ player, name }) => (player ? playerShortName(player) : name),
    owner: {
      label: 'team',
      // The default reads `player`, which is destructured before it, so the order of the two
      // matters. It applies only if the line's `team` is undefined: a null team stays null and
      // leaves the cell empty. A narrow window shows just the chip.
      cell: ({ player, team = player?.team }, { isNarrow }) =>
        team && (
          <>
            <TeamChip team={team} /> {!isNarrow && team.shortName}
          </>
        ),
    },
  },
  team: {
    label: ({ t }) => t('team'),
    picture: ({ team }) => team && <TeamImage team={team} width={24} />,
    name: ({ team }) => team?.shortName,
  },
};

/**
 * `label` is a text key, or a function where the words depend on the sport or the width. Without
 * `align` a figure is aligned to the end.
 */
interface FigureColumn {
  label: AppTextKey | ((context: CellContext) => string);
  width: number;
  align?: 'center';
  cell: (line: ReportLine, context: CellContext) => ReactNode;
}

/**
 * The figures made with this read the same field, `percentage`, and differ only in their heading.
 * What the number means is therefore decided by the report that lists the figure.
 */
const share = (label: AppTextKey): FigureColumn => ({
  label,
  width: 84,
  cell: ({ percentage = 0 }, { formatPercent }) => formatPercent(percentage, { isExact: true }),
});

/**
 * The caller passes the flag to read, as each booster has its own field on the line. Undefined
 * counts as not played.
 */
const booster = (kind: MultiplierKind, isPlayed: (line: ReportLine) => boolean | undefined): FigureColumn => ({
  // The abbreviation goes with the narrow width of 40; a wide window gives centred columns 84,
  // which leaves room for the name.
  label: ({ sport, isNarrow }) => (isNarrow ? sport.boosterAbbreviation(kind) : sport.boosterName(kind)),
  width: 40,
  align: 'center',
  // An inactive badge is still drawn, so the column keeps its look, but it is hidden from screen
  // readers, which would otherwise announce a booster that wasn't played.
  cell: (line, { sport }) => {
    const isActive = isPlayed(line) ?? false;
    return (
      <span aria-hidden={!isActive}>
        <BoosterBadge kind={kind} sport={sport} isActive={isActive} />
      </span>
    );
  },
});

/**
 * Number fields that are undefined are shown as zero, except `score`, which goes to `formatPoints`
 * as it is. The defaults don't replace null.
 */
const figures: Record<Figure, FigureColumn> = {
  count: { label: 'plays', width: 64, cell: ({ count = 0 }, { formatDecimal }) => formatDecimal(count) },
  sharePlayed: share('percentageOfPlays'),
  percentage: share('pickedPercentage'),
  transfersIn: share('transfersInPercentage'),
  transfersOut: share('transfersOutPercentage'),
  price: { label: 'price', width: 60, cell: ({ price = 0 }) => <PriceLabel amount={price} /> },
  difference: {
    label: 'valueChange',
    width: 68,
    cell: ({ difference = 0 }) => <PriceChangeLabel amount={difference} />,
  },
  budget: { label: 'value', width: 64, cell: ({ budget = 0 }) => <PriceLabel amount={budget} /> },
  budgetDifference: {
    label: 'valueChange',
    width: 68,
    cell: ({ budgetDifference = 0 }) => <PriceChangeLabel amount={budgetDifference} />,
  },
  score: { label: 'points', width: 52, cell: ({ score }, { formatPoints }) => formatPoints(score) },
  lineupsCount: {
    label: 'teams',
    width: 52,
    cell: ({ lineupsCount = 0 }, { formatDecimal }) => formatDecimal(lineupsCount),
  },
  averageScore: {
    label: 'average',
    width: 72,
    cell: ({ averageScore = 0 }, { formatAverage }) => formatAverage(averageScore),
  },
  streaks: {
    label: 'streaks',
    width: 84,
    // Takes the first streak only. A line with no streaks, or an empty list of them, gets an empty
    // cell.
    cell: ({ streaks: [streak] = [] }, { sport }) =>
      streak && <StreakProgressRow streak={streak} sport={sport} showLetters />,
  },
  turbo: booster('turbo', ({ isTurboBoosted }) => isTurboBoosted),
  mega: booster('mega', ({ isMegaBoosted }) => isMegaBoosted),
};

export function useReportColumns(
  { subject, figures: shownFigures }: ReportLayout,
  isNarrow: boolean,
): StatColumn<ReportLine>[] {
  const t = useText();
  const formats = useFormat();
  const sport = useSport();
  const { hasBikes } = useCompetitionLook();
  // `shownFigures` is compared by identity, so a layout should be a lasting object: an array built
  // anew on each render would rebuild the columns each time.
  return useMemo(() => {
    const context: CellContext = { ...formats, t, sport, hasBikes, isNarrow };
    const { label, picture, name, owner } = subjects[subject];
    const subjectColumn: StatColumn<ReportLine> = {
      id: 'name',
      label: label(context),
      width: 120,
      isName: true,
      // In a narrow window the owner's cell becomes the line under the name. Otherwise `detail` is
      // false and the owner gets a column.
      cell: (line) => (
        <RowName picture={picture?.(line, context)} detail={isNarrow && owner?.cell(line, context)}>
          {name(line, context) ?? '-'}
        </RowName>
      ),
    };
    // The cell is added further down, only in a wide window and only for subjects with an owner,
    // so the owner never shows twice.
    const ownerColumn = owner && { id: 'owner', label: t(owner.label), width: 100, flex: 1 };
    return [
      subjectColumn,
      ...(ownerColumn && !isNarrow ? [{ ...ownerColumn, cell: (line: ReportLine) => owner.cell(line, context) }] : []),
      ...shownFigures.map((id, index): StatColumn<ReportLine> => {
        // Centred columns, those of the boosters, widen from 40 to 84 in a wide window. Others
        // keep their width in both.
        const { label: words, width, align = 'end', cell } = figures[id];
        // The last figure of a layout is the one in bold, so the order of `figures` carries
        // meaning: with `['price', 'score']` the score stands out. A single figure is bold too.
        const isMain = index === shownFigures.length - 1;
        return {
          id,
          label: typeof words === 'string' ? t(words) : words(context),
          width: !isNarrow && align === 'center' ? 84 : width,
          align,
          cell: (line) => (isMain ? <strong>{cell(line, context)}</strong> : cell(line, context)),
        };
      }),
    ];
  }, [t, formats, sport, hasBikes, isNarrow, subject, shownFigures]);
}
