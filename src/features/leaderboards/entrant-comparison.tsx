// Compares two teams in a game period, player by player. Each row expands to the events that scored.
import { nameOfDay } from '../../foundation/season/period-text';
import type { ShownPick, ShownRoster } from '../../foundation/season/shown-roster';
import { useFormat, useText } from '../../l10n';
import { hasPlayed, optionalBoosterKinds } from '../../shared/boosters';
import { playerName } from '../../shared/players';
import type { Points } from '../../shared/scoring';
import { AccordionGroup } from '../../ui/kit/accordion';
import { classNames } from '../../ui/kit/class-names';
import { shortName } from '../../ui/kit/game-periods';
import { ModalPanel } from '../../ui/kit/modal-panel';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { EmptyState, ErrorState, LoadingState } from '../../ui/kit/states';
import { EventsTable, PickedPlayerSummary, type PickScore, usePickScores } from '../players';
import { BoosterMarks } from '../team_hub';
import { alignPickedPlayers } from './align-picks';
import styles from './entrant-comparison.module.css';
import { type Entrant, type LeaderboardGame, type LeaderboardPeriod, useBoardPeriods } from './leaderboard-view';
import { useEntrantPosition, useEntrantTeam } from './use-entrant';

interface EntrantComparisonProps {
  entrants: readonly Entrant[];
  game: LeaderboardGame;
  periodId: string;
}

/**
 * Turns the ids it is given into what `Comparison` needs, a whole period and two entrants, so that
 * the component below can call its hooks without checking for missing values.
 */
export function EntrantComparison({ entrants, game, periodId }: EntrantComparisonProps) {
  const t = useText();
  // Undefined until the game's periods are there, and also for an id that isn't among them. In
  // both cases the panel shows the loading state, as it does with fewer than two entrants.
  const period = useBoardPeriods(game)?.find(({ id }) => id === periodId);
  const [first, second] = entrants;
  return (
    <ModalPanel title={t('comparingTeams')} width={640} height={760} padded={false}>
      {period && first && second ? (
        <Comparison first={first} second={second} game={game} period={period} />
      ) : (
        <LoadingState />
      )}
    </ModalPanel>
  );
}

interface ComparisonProps {
  first: Entrant;
  second: Entrant;
  game: LeaderboardGame;
  period: LeaderboardPeriod;
}

/**
 * The two heads stay visible whatever happens below them. Below, an error on either side goes
 * before loading, and loading before the players. One team is enough for the list; the empty state
 * needs both sides settled without a team.
 */
function Comparison({ first, second, game, period }: ComparisonProps) {
  const t = useText();
  // Two written calls rather than a map over a list, because `useSide` is a hook: the number and
  // order of hook calls have to be the same in each render.
  const sides = [useSide(first, game, period), useSide(second, game, period)] as const;
  const [firstSide, secondSide] = sides;
  // If both sides failed, this is the first one, and the retry button refreshes just that side.
  // The error of the second shows once the first is no longer in error.
  const failedSide = sides.find(({ status }) => status === 'error');
  const isLoading = sides.some(({ status }) => status === 'loading');
  return (
    <>
      <div className={styles.entrants}>
        {sides.map((side) => (
          <Head key={`${side.entrant.userId} ${side.entrant.slot}`} {...side} />
        ))}
      </div>
      {failedSide ? (
        <ErrorState onRetry={failedSide.refresh} />
      ) : isLoading ? (
        <LoadingState />
      ) : firstSide.model || secondSide.model ? (
        <Players first={firstSide.model} second={secondSide.model} />
      ) : (
        <EmptyState title={t('noTeamPickedFor', { period: nameOfDay(period) ?? shortName(period) })} />
      )}
    </>
  );
}

/**
 * Joins the place and the team of one entrant into a flat object that `Head` takes as its props.
 * The team's own fields `model`, `status` and `refresh` are spread in, so `Comparison` can read
 * them from the side directly.
 */
function useSide(entrant: Entrant, game: LeaderboardGame, period: LeaderboardPeriod) {
  const position = useEntrantPosition(entrant, game, period.id);
  return { entrant, position, ...useEntrantTeam(entrant, game, period) };
}

/**
 * The score is undefined while the team is loading and null once it is settled that there is none,
 * so `SignedValueText` gets different values for "not yet" and "nothing". A team that is already
 * there keeps its score during a reload.
 */
function Head({ entrant, position, status, model: team }: ReturnType<typeof useSide>) {
  const { formatPlace } = useFormat();
  return (
    <section className={styles.entrant}>
      <h3 dir="auto" className={styles.name}>
        {entrant.teamName}
      </h3>
      <p dir="auto" className={styles.user}>
        {entrant.username}
      </p>
      <p className={styles.figures}>
        <b>
          <SignedValueText value={team || status === 'loading' ? team?.gameweekScore : null} hidePlus />
        </b>
        <span>{formatPlace(position)}</span>
        {team && <BoosterMarks played={optionalBoosterKinds.filter((kind) => hasPlayed(team, kind))} />}
      </p>
    </section>
  );
}

/** The side of an entrant without a team in this game period is empty. */
function Players({ first, second }: { first: ShownRoster | undefined; second: ShownRoster | undefined }) {
  const t = useText();
  // Called for both sides even if a roster is undefined, since hooks can't be skipped for an
  // entrant without a team.
  const [firstScores, secondScores] = [usePickScores(first), usePickScores(second)];
  // One failed side replaces the body of each row with the error, also for players of the other
  // side. The headers stay, and the retry refreshes the first side that failed.
  const failedScores = [firstScores, secondScores].find(({ isFailed }) => isFailed);
  // A missing roster counts as an empty list, so the rows then have picks on one side only. Either
  // half of a pair may be undefined, and the code below checks each half by itself.
  const items = alignPickedPlayers(first?.pickedPlayers ?? [], second?.pickedPlayers ?? []).map(
    ([firstPick, secondPick]) => {
      // In the same order as the pair: index 0 belongs to `first`, index 1 to `second`. A half
      // without a pick has no score.
      const scores = [
        firstPick && firstScores.scoreOf(firstPick),
        secondPick && secondScores.scoreOf(secondPick),
      ] as const;
      // A missing half is written into the key as "undefined": player 7 on the left alone gives
      // "7-undefined", on the right alone "undefined-7". The body is a single "no events" sentence
      // if each side has either no score or an empty list of lines. With no lines on the left and
      // two on the right, both columns are drawn and the left one has its own sentence. Lines that
      // are still undefined don't count as empty.
      return {
        key: `${firstPick?.playerId}-${secondPick?.playerId}`,
        header: (
          <span className={styles.pair}>
            <PickSummary pick={firstPick} roster={first} score={scores[0]?.score} />
            <PickSummary pick={secondPick} roster={second} score={scores[1]?.score} />
          </span>
        ),
        body: failedScores ? (
          <ErrorState onRetry={failedScores.refresh} />
        ) : scores.every((score) => score?.lines?.length === 0 || !score) ? (
          <p className={styles.noEvents}>{t('noEvents')}</p>
        ) : (
          <div className={styles.events}>
            <div className={styles.pair}>
              <Events pick={firstPick} {...scores[0]} />
              <Events pick={secondPick} {...scores[1]} />
            </div>
          </div>
        ),
      };
    },
  );
  // The first roster that exists decides for both sides whether substitutions are shown, because
  // both entrants play the same game. A lineup has no such row.
  return (
    <div className={styles.players}>
      <AccordionGroup items={items} />
      {(first ?? second)?.type === 'team' && (
        <div className={classNames(styles.pair, styles.substitutions)}>
          <Substitutions roster={first} />
          <Substitutions roster={second} />
        </div>
      )}
    </div>
  );
}

/** The cost of substitutions. It is in a team's points, but not in those of its players. */
function Substitutions({ roster }: { roster: ShownRoster | undefined }) {
  // `deductedScore` is a positive cost and is shown as a loss: 4 becomes -4. Without a roster the
  // value is null rather than 0, as no cost is known for that side.
  const t = useText();
  return (
    <p>
      {t('substitutions')}
      <SignedValueText value={roster ? -roster.deductedScore : null} colored unit />
    </p>
  );
}

/**
 * Needs both the pick and its roster. Otherwise a dash takes the place, so the pair in the row's
 * header still has two children and the other player stays on its own side.
 */
const PickSummary = ({
  pick,
  roster,
  score,
}: {
  pick: ShownPick | undefined;
  roster: ShownRoster | undefined;
  score: Points;
}) =>
  pick && roster ? (
    <PickedPlayerSummary pick={pick} roster={roster} isShort>
      <SignedValueText value={score} hidePlus colored unit />
    </PickedPlayerSummary>
  ) : (
    <span>-</span>
  );

/**
 * `lines` and `bonus` arrive by spreading a score that may be undefined, which adds no props;
 * hence the `Partial`.
 */
function Events({ pick, lines, bonus }: { pick: ShownPick | undefined } & Partial<PickScore>) {
  const t = useText();
  // The empty element holds the place of a missing pick, for otherwise the events of the second
  // entrant would be the first child of the pair.
  if (!pick) return <span />;
  // A pick may lack its player's data, so the name has a fallback. It serves as the heading and as
  // the label of the table.
  const name = pick.player ? playerName(pick.player) : t('unknown');
  return (
    <div>
      <h4 className={styles.playerName}>{name}</h4>
      {lines?.length === 0 ? (
        <p className={styles.noEvents}>{t('noEvents')}</p>
      ) : (
        <EventsTable label={name} lines={lines} bonus={bonus} />
      )}
    </div>
  );
}
