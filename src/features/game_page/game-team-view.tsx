// `GameTeamView` shows the user's teams in a game, as they played any of its game periods.
import { pageExtra, setExtra, useExtra } from '../../foundation/page-extra';
import { useRosterPeriod } from '../../foundation/roster-period';
import { useCompetition, useSeasonScope } from '../../foundation/scope';
import { useStore } from '../../foundation/use-store';
import { hasBegun, isInProgress, isUpcoming } from '../../shared/game-period-status';
import { rosterTypeOf } from '../../shared/games';
import { useBreakpoint } from '../../ui/kit/breakpoints';
import { PeriodSelector } from '../../ui/shell/period-selector';
import { CircuitCell, OverviewButton } from '../schedule';
import { RosterCards } from '../team_hub';
import type { PageGame } from './game-actions';
import styles from './game-team-view.module.css';

const teamsPeriod = pageExtra<string | undefined>('teamsPeriod', undefined);

export function GameTeamView({ game }: { game: PageGame }) {
  const scope = useSeasonScope();
  const { rows, status } = useStore('gamePeriods', scope);
  const { rows: summaries } = useStore('rosterSummaries', scope);
  const chosen = useExtra(teamsPeriod);
  const { period: open } = useRosterPeriod();
  const hasCircuit = useCompetition()?.features.includes('circuit');
  const isWide = useBreakpoint() >= 768;
  const isContest = game.type === 'contest';
  const covered = isContest ? [] : rows.filter(({ id }) => game.gamePeriodIds.includes(id));
  const isInOpen = !open || covered.some(({ id }) => id === open.id); // a league may leave weekends out
  const nearest = isInOpen ? open : (covered.findLast(hasBegun) ?? open);
  const next = game.status === 'finished' ? game.endGamePeriod : nearest;
  const first = isContest ? game.startGamePeriod : (covered.find(isInProgress) ?? next);
  const listed = [...covered.filter(isUpcoming), ...covered.filter((one) => !isUpcoming(one)).toReversed()]; // the nearest first
  const periods = first && covered.every(({ id }) => id !== first.id) ? [first, ...listed] : listed;
  const period = periods.find(({ id }) => id === chosen) ?? first ?? undefined;
  const isPlayed = (id: string) =>
    summaries.some((summary) => summary.gamePeriodId === id && game.entries.some(({ slot }) => slot === summary.slot));
  return (
    <>
      <div className={styles.period}>
        <PeriodSelector
          periods={status === 'loading' ? undefined : periods}
          selected={period?.id}
          onSelect={(id) => setExtra(teamsPeriod, id)}
          canSelect={({ id }) => id === first?.id || id === next?.id || isPlayed(id)}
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
