// `GameTeamView` shows the user's teams in a game, as they played any of its game periods.
import { pageExtra, setExtra, useExtra } from '../../foundation/navigation/page-extra';
import { useRosterPeriod } from '../../foundation/navigation/roster-period';
import { useCompetition, useSeasonScope } from '../../foundation/season/scope';
import { useStore } from '../../foundation/store/use-store';
import { hasBegun, isInProgress, isUpcoming } from '../../shared/game-period-status';
import { rosterTypeOf } from '../../shared/games';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { PeriodSelector } from '../../ui/shell/period-selector';
import { CircuitCell, OverviewButton } from '../schedule';
import { RosterCards } from '../team_hub';
import type { PageGame } from './game-actions';
import styles from './game-team-view.module.css';

/**
 * `undefined` until the user selects a period. Then `defaultPeriod` is shown.
 */
const teamsPeriod = pageExtra<string | undefined>('teamsPeriod', undefined);

export function GameTeamView({ game }: { game: PageGame }) {
  const scope = useSeasonScope();
  const { rows, status } = useStore('gamePeriods', scope);
  const { rows: summaries } = useStore('rosterSummaries', scope);
  const chosenId = useExtra(teamsPeriod);
  const { period: openPeriod } = useRosterPeriod();
  const hasCircuit = useCompetition()?.features.includes('circuit');
  const isWide = useBreakpoint() >= 768;
  const isContest = game.type === 'contest';
  // Keeps the order of `rows`, which has to be chronological: `findLast` and `toReversed` below
  // rely on it. A contest gets no list, as it shows only its start period.
  const leaguePeriods = isContest ? [] : rows.filter(({ id }) => game.gamePeriodIds.includes(id));
  const includesOpenPeriod = !openPeriod || leaguePeriods.some(({ id }) => id === openPeriod.id); // a league may leave weekends out
  // If the open period is 5 and the league has 3, 4 and 6, this is 4, the last that has begun. If
  // none has begun, it is the open period although the league leaves it out.
  const nearestPeriod = includesOpenPeriod ? openPeriod : (leaguePeriods.findLast(hasBegun) ?? openPeriod);
  const currentPeriod = game.status === 'finished' ? game.endGamePeriod : nearestPeriod;
  // A league prefers a period in progress to the current one, which is the end period once the
  // game is finished.
  const defaultPeriod = isContest ? game.startGamePeriod : (leaguePeriods.find(isInProgress) ?? currentPeriod);
  // Upcoming game periods first, then the others. Both begin with the nearest.
  const sortedPeriods = [
    ...leaguePeriods.filter(isUpcoming),
    ...leaguePeriods.filter((one) => !isUpcoming(one)).toReversed(),
  ];
  // With periods 1 to 5, of which 4 and 5 are upcoming, the sorted order is 4, 5, 3, 2, 1. A
  // default that isn't among them goes first, so that the selector can show it. For a contest
  // `every` runs on an empty list and is true, which leaves just its start period.
  const periods =
    defaultPeriod && leaguePeriods.every(({ id }) => id !== defaultPeriod.id)
      ? [defaultPeriod, ...sortedPeriods]
      : sortedPeriods;
  // A chosen id that is no longer in the list falls back to the default.
  const period = periods.find(({ id }) => id === chosenId) ?? defaultPeriod ?? undefined;
  // A period counts as played if one of its summaries has the slot of an entry in this game. Other
  // past or upcoming periods are listed but can't be selected.
  const isPlayed = (id: string) =>
    summaries.some((summary) => summary.gamePeriodId === id && game.entries.some(({ slot }) => slot === summary.slot));
  return (
    <>
      <div className={styles.period}>
        <PeriodSelector
          periods={status === 'loading' ? undefined : periods}
          selected={period?.id}
          onSelect={(id) => setExtra(teamsPeriod, id)}
          canSelect={({ id }) => id === defaultPeriod?.id || id === currentPeriod?.id || isPlayed(id)}
          enabled={!isContest}
        />
        {isWide && hasCircuit && period ? (
          <CircuitCell period={period} />
        ) : (
          <OverviewButton period={period} isCompact={!isWide} />
        )}
      </div>
      <RosterCards type={rosterTypeOf(game)} period={period} game={game} />
    </>
  );
}
