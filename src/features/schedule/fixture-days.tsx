// `FixtureDays` lists matches or sessions by day.
import { useSeason } from '../../foundation/season/scope';
import { useFormat, useKitText } from '../../l10n';
import { groupListBy } from '../../shared/scoring';
import { TabLabel } from '../../ui/kit/tab-label';
import { TeamImage } from '../../ui/kit/team-image';
import styles from './fixture-days.module.css';
import { type Fixture, useFixtureName } from './use-period-fixtures';

/** "shown": always the score. "begun": the start time, or the score once the match has begun. "hidden": "* - *" for that score. */
type Results = 'shown' | 'begun' | 'hidden';

interface FixtureDaysProps {
  fixtures: readonly Fixture[];
  results: Results;
}

/**
 * Groups the fixtures under day headings and leaves to `FixtureRow` how much of a result may be
 * seen. The heading text is itself the group key, so fixtures share a section when their formatted
 * dates read the same, and those without a start time share one section.
 */
export function FixtureDays({ fixtures, results }: FixtureDaysProps) {
  const kit = useKitText();
  const { formatDate } = useFormat();
  const days = groupListBy(fixtures, ({ kickoffAt }) =>
    kickoffAt ? formatDate('fixtureDay', kickoffAt) : kit('toBeConfirmed'),
  );
  return [...days].map(([day, dayFixtures]) => (
    <section key={day}>
      <TabLabel>{day.toUpperCase()}</TabLabel>
      <ul className={styles.fixtures}>
        {dayFixtures.map((fixture) => (
          <FixtureRow key={fixture.id} fixture={fixture} results={results} />
        ))}
      </ul>
    </section>
  ));
}

/**
 * Draws a session as a name with its time, and a match as two teams around a score or time.
 * `results` has no effect on sessions.
 */
function FixtureRow({ fixture, results }: { fixture: Fixture; results: Results }) {
  const { formatDate, formatDecimal } = useFormat();
  const nameOf = useFixtureName();
  const isAwayFirst = useSeason()?.showAwayTeamFirst;
  const { homeTeam, awayTeam, homeTeamScore, awayTeamScore, kickoffAt, status } = fixture;
  const time = kickoffAt && <time dateTime={kickoffAt.toISOString()}>{formatDate('time', kickoffAt)}</time>;
  // A fixture lacking either team is treated as a session. Past this point both teams are known to
  // exist.
  if (!homeTeam || !awayTeam) {
    return (
      <li className={styles.session}>
        {nameOf(fixture)}
        {time}
      </li>
    );
  }
  const sides = [
    { team: homeTeam, score: homeTeamScore },
    { team: awayTeam, score: awayTeamScore },
  ];
  // Team and score are turned round as a pair, so they can't drift apart: a home side with 2
  // against an away side with 1 reads "1 - 2" when the away team comes first. Without a season the
  // home team is first.
  const [first, second] = (isAwayFirst ? sides.toReversed() : sides) as [(typeof sides)[0], (typeof sides)[0]];
  const hasBegun = status === 'started' || status === 'finished';
  // This text appears once the match has begun, or at once for "shown". With "hidden", a match yet
  // to start still shows its time, and "* - *" replaces it after the start.
  const scores = results === 'hidden' ? '* - *' : `${formatDecimal(first.score)} - ${formatDecimal(second.score)}`;
  return (
    <li className={styles.match}>
      <span className={styles.team}>{first.team.shortName}</span>
      <TeamImage team={first.team} width={20} />
      <span className={styles.result} data-begun={hasBegun || undefined}>
        {hasBegun || results === 'shown' ? scores : (time ?? '-')}
      </span>
      <TeamImage team={second.team} width={20} />
      <span className={styles.team}>{second.team.shortName}</span>
    </li>
  );
}
