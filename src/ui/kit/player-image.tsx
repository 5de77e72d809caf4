// `PlayerImage` shows a player's picture. Without one, it draws a helmet, or a vehicle if the player is a team, in the team's colours.
// Helmets differ, but each player always has the same one.
import type { CSSProperties } from 'react';
import type { PitchPosition } from '../../models/pitch-position';
import type { Player } from '../../models/player';
import type { Team } from '../../models/team';
import { Artwork } from './artwork';
import { classNames } from './class-names';
import styles from './player-image.module.css';
import { RemoteImage } from './remote-image';

interface PlayerImageProps {
  player: Pick<Player, 'id' | 'slotImageUrl' | 'listImageUrl'> & {
    team?: Pick<Team, 'primaryColor' | 'onPrimaryColor' | 'jerseyImageUrl'> | null;
    pitchPosition?: Pick<PitchPosition, 'slug'> | null;
  };
  /** The picture for a place on the pitch, or for a row of a list. */
  kind?: 'slot' | 'list';
  /** Whether the competition races on two wheels. */
  hasBikes?: boolean;
  /** In pixels. When left out, `className` sets the size. */
  width?: number;
  height?: number;
  className?: string;
}

/** What is painted on a helmet, above the visor. */
const paintings = [
  'M20.5 6.300h7V19h-7z',
  'M16.500 7.900l3.500-1.300V19h-3.500zM28 6.600l3.500 1.300V19H28z',
  'M9.100 18C9.700 11.800 14 7 20 6.300L15.500 19H9.100zM38.900 18C38.300 11.800 34 7 28 6.300L32.500 19h6.400z',
  'M9.200 16.200h29.600l.200 2.800H9zM12.600 10.800h22.800l1.700 2.600H10.900z',
  'M24 6c-4 0-7.500 1.100-10.200 3.100L24 19 34.200 9.100C31.500 7.100 28 6 24 6z',
];
const accents = ['var(--on-team)', '#ffd23f', 'var(--on-team)', '#8be0ff'];

const hashOf = (id: string) => [...id].reduce((sum, letter) => sum * 31 + letter.charCodeAt(0), 7) % 9973;

export function PlayerImage({ player, kind = 'list', hasBikes, width, height = width, className }: PlayerImageProps) {
  const { team, pitchPosition } = player;
  const isTeam = pitchPosition?.slug === 'constructor';
  const colors = { '--team': team?.primaryColor, '--on-team': team?.onPrimaryColor } as CSSProperties;
  const url = kind === 'slot' ? player.slotImageUrl : player.listImageUrl;
  return (
    <RemoteImage
      src={url ?? (isTeam ? team?.jerseyImageUrl : null)}
      width={width}
      height={height}
      className={classNames(styles.image, className)}
      placeholder={
        <span className={classNames(styles.drawing, isTeam && styles.vehicle)} style={colors}>
          {isTeam ? <Artwork name={hasBikes ? 'motorbike' : 'car'} /> : <Helmet hash={hashOf(player.id)} />}
        </span>
      }
    />
  );
}

const Helmet = ({ hash }: { hash: number }) => (
  <svg viewBox="4 4 40 40" preserveAspectRatio="xMidYMin slice" aria-hidden="true">
    <path d="M6 48c1-8 7-13 13-14h10c6 1 12 6 13 14z" fill="var(--team)" fillOpacity="0.55" />
    <path
      d="M24 6c-9 0-15 6-15 14 0 5 1 9 3 12 1 2 3 3 5 3h14c2 0 4-1 5-3 2-3 3-7 3-12 0-8-6-14-15-14z"
      fill="var(--team)"
      stroke="rgb(0 0 0 / 25%)"
    />
    <path d={paintings[hash % paintings.length]} fill={accents[hash % accents.length]} />
    <path d="M11 18.500h26c1.500 0 1 9.500-2.500 10H13.500c-3.500-.5-4-10-2.500-10z" fill="#161d26" />
    <path d="M13.500 20.500h10l-3.500 6h-4.500c-2-.500-2.500-5-2-6z" fill="#fff" fillOpacity="0.3" />
  </svg>
);
