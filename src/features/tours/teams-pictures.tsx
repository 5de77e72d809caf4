/*
 * Draws the illustrations for the tour of the teams. The players, points and budget are fixed
 * samples, while the bikes, booster badges and number format come from hooks, so the pictures suit
 * the current competition and sport. Each picture is a `Stage` filled with shared parts or, for
 * the budget, a hand-drawn chart.
 */
import { useCompetitionLook } from '../../foundation/season/competition-look';
import { useSport } from '../../foundation/season/sport';
import { useFormat } from '../../l10n';
import type { MultiplierKind } from '../../shared/boosters';
import { BoosterBadge } from '../../ui/kit/booster-badge';
import { Icon } from '../../ui/kit/icon';
import { SignedValueText } from '../../ui/kit/signed-value-text';
import { Competitor, type PlayerColor, Row, Stage, Tile } from './pictures';
import styles from './pictures.module.css';

/** The first four stand in the lower row, the others above them. */
const teamTiles: [color: PlayerColor, isTeam?: boolean][] = [
  ['yellow'],
  ['violet'],
  ['blue', true],
  ['green', true],
  ['blue'],
  ['red'],
  ['green'],
];

/**
 * Blue and green each occur twice, once as a team and once as a driver, so the key needs both
 * values: "blue true" and "blue undefined". A second blue driver would break that.
 */
export function FullTeam() {
  const { hasBikes } = useCompetitionLook();
  return (
    <Stage>
      <div className={styles.team}>
        {teamTiles.map(([color, isTeam]) => (
          <Tile key={`${color} ${isTeam}`} color={color} isTeam={isTeam} hasBikes={hasBikes} />
        ))}
      </div>
    </Stage>
  );
}

/**
 * Turbo gets the blue tile and "2x"; any other `MultiplierKind` falls into the second branch, with
 * green and "3x".
 */
export function Boost({ kind }: { kind: MultiplierKind }) {
  const sport = useSport();
  return (
    <Stage>
      <div className={styles.boost}>
        <Tile color={kind === 'turbo' ? 'blue' : 'green'} className={styles.large}>
          <BoosterBadge kind={kind} sport={sport} size={40} className={styles.badge} />
        </Tile>
        <b>{kind === 'turbo' ? '2x' : '3x'}</b>
      </div>
    </Stage>
  );
}

export function WildcardSwaps() {
  const sport = useSport();
  return (
    <Stage>
      <div className={styles.wildcard}>
        {(['red', 'violet', 'yellow'] as const).map((color) => (
          <Tile key={color} color={color}>
            <span className={styles.star}>
              <Icon name="swap" size={14} />
            </span>
          </Tile>
        ))}
        <BoosterBadge kind="wildcard" sport={sport} size={52} className={styles.badge} />
      </div>
    </Stage>
  );
}

export function GrowingBudget() {
  const { formatTeamValue } = useFormat();
  // The curve, the area under it and the dot repeat the same coordinates, so they must be changed
  // together. In SVG, y grows downwards: the line climbs from 110 to 34, and the dot sits on its
  // end at 262, 34. The area follows the same points, then runs down to 140 and back to x 10 to
  // close. The two labels show a growth of 420, from 10,000 to 10,420.
  return (
    <Stage>
      <svg className={styles.chart} viewBox="0 0 280 140" aria-hidden="true">
        <linearGradient id="growth" x2="0" y2="1">
          <stop stopColor="var(--color-positive)" stopOpacity="0.45" />
          <stop offset="1" stopColor="var(--color-positive)" stopOpacity="0" />
        </linearGradient>
        <path className={styles.grid} d="M0 30H280M0 70H280M0 110H280" />
        <path fill="url(#growth)" d="M10 110L62 98L114 102L166 72L218 62L262 34V140H10z" />
        <path className={styles.curve} d="M10 110L62 98L114 102L166 72L218 62L262 34" />
        <circle cx="262" cy="34" r="7" />
      </svg>
      <span className={styles.before}>{formatTeamValue(10_000)}</span>
      <span className={styles.after}>{formatTeamValue(10_420)}</span>
    </Stage>
  );
}

/**
 * `as const` keeps each pair a tuple with a literal colour, which `Competitor` requires; otherwise
 * the colour would widen to a string. The last sample is negative, to show a loss too.
 */
export const Scoring = () => (
  <Stage>
    <div className={styles.list}>
      {(
        [
          ['red', 25],
          ['blue', 18],
          ['yellow', -5],
        ] as const
      ).map(([color, points]) => (
        <Row
          key={color}
          start={<Competitor color={color} className={styles.face} />}
          end={<SignedValueText value={points} colored />}
        />
      ))}
    </div>
  </Stage>
);
