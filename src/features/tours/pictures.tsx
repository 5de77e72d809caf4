// The parts of the tours' pictures: a piece of track, and players in colours that no team has.
import type { CSSProperties, ReactNode } from 'react';
import { classNames } from '../../ui/kit/class-names';
import { PlayerImage } from '../../ui/kit/player-image';
import styles from './pictures.module.css';

export const Stage = ({ children }: { children: ReactNode }) => <div className={styles.stage}>{children}</div>;

const colors = {
  green: ['#12906f', '#ffffff'],
  red: ['#e5484d', '#ffffff'],
  blue: ['#3e7bfa', '#ffffff'],
  yellow: ['#f2a20d', '#1d2630'],
  violet: ['#8b5cf6', '#ffffff'],
} as const;

export type PlayerColor = keyof typeof colors;

interface CompetitorProps {
  color: PlayerColor;
  isTeam?: boolean;
  hasBikes?: boolean;
  className?: string;
}

export function Competitor({ color, isTeam, hasBikes, className }: CompetitorProps) {
  const [primaryColor, onPrimaryColor] = colors[color];
  const player = {
    id: color,
    slotImageUrl: null,
    listImageUrl: null,
    team: { primaryColor, onPrimaryColor, jerseyImageUrl: null },
    pitchPosition: { slug: isTeam ? 'constructor' : 'driver' },
  };
  return <PlayerImage player={player} hasBikes={hasBikes} className={className} />;
}

/** A player as he stands on the track, without his name. */
export const Tile = ({ children, className, ...competitor }: CompetitorProps & { children?: ReactNode }) => (
  <div
    className={classNames(styles.tile, className)}
    style={{ '--player-color': colors[competitor.color][0] } as CSSProperties}
  >
    <Competitor {...competitor} className={styles.competitor} />
    <i />
    <i />
    {children}
  </div>
);

/** A row of a list, or a message. Grey lines stand for its text. */
export const Row = ({ start, end, className }: { start: ReactNode; end: ReactNode; className?: string }) => (
  <div className={classNames(styles.row, className)}>
    {start}
    <span className={styles.lines}>
      <i />
      <i />
    </span>
    {end}
  </div>
);
