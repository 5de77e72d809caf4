// `MyTeamsPositionBar` shows the ranks of the user's teams in a game on a line, with the first rank at the right end.
import { type CSSProperties, Fragment } from 'react';
import { useFormat, useText } from '../../l10n';
import { isOnPodium, relativeRank } from '../../shared/games';
import styles from './my-teams-bar.module.css';

interface PlacedRoster {
  slot: number;
  /** From 1; less for a team without a rank. */
  position: number;
  points?: number;
}

interface MyTeamsPositionBarProps {
  teams: readonly PlacedRoster[];
  /** How many teams the leaderboard has, once it is known. */
  total: number | undefined;
}

/** As a part of the bar: names that are closer would overlap, and are put side by side. */
const MIN_NAME_DISTANCE = 0.15;

export function MyTeamsPositionBar({ teams, total = 0 }: MyTeamsPositionBarProps) {
  const t = useText();
  const { formatDecimal, formatPlace, formatPoints } = useFormat();
  const tooltipOf = ({ position, points }: PlacedRoster) =>
    points === undefined ? formatPlace(position) : t('pointsWithUnit', { count: points, points: formatPoints(points) });
  const rankedTeams = teams
    .filter(({ position }) => position > 0)
    .sort((one, other) => one.position - other.position)
    .map((team) => ({
      ...team,
      name: t('teamNumber', { number: team.slot }),
      // The last rank is at the left end, also if it is the only one.
      at: team.position === total ? 0 : relativeRank(team.position, total),
    }));
  const names: { at: number; text: string }[] = [];
  for (const { at, name } of rankedTeams.toReversed()) {
    const last = names.at(-1);
    if (last && at - last.at < MIN_NAME_DISTANCE) last.text += ` ${name}`;
    else names.push({ at, text: name });
  }
  return (
    <div className={styles.standing}>
      <p>
        {t('rank')}{' '}
        {rankedTeams.map(({ slot, name, position }, index) => (
          <Fragment key={slot}>
            {index > 0 && ' · '}
            {name} <b>{formatDecimal(position)}</b>
          </Fragment>
        ))}
        {!rankedTeams.length && <b>-</b>} / {total ? formatDecimal(total) : '-'}
      </p>
      <div className={styles.bar}>
        {names.map(({ at, text }) => (
          <span key={text} className={styles.name} style={{ '--at': at } as CSSProperties} aria-hidden="true">
            {text}
          </span>
        ))}
        {rankedTeams.map((team) => (
          <span
            key={team.slot}
            className={styles.dot}
            title={`${team.name}: ${tooltipOf(team)}`}
            data-podium={isOnPodium(team.position, total) || undefined}
            style={{ '--at': team.at } as CSSProperties}
          />
        ))}
      </div>
    </div>
  );
}
