// A team by its look: `TeamImage` shows its badge, livery or logo, `TeamChip` its name in its colours.
import type { CSSProperties } from 'react';
import type { Team } from '../../models/team';
import { Artwork } from './artwork';
import { RemoteImage } from './remote-image';
import styles from './team-image.module.css';

const pictures = { badge: 'badgeImageUrl', livery: 'jerseyImageUrl', logo: 'logoImageUrl' } as const;

type TeamLook = Pick<Team, 'abbreviation' | 'primaryColor' | 'onPrimaryColor'>;

type TeamImageProps = {
  team: (TeamLook & Pick<Team, (typeof pictures)[keyof typeof pictures]>) | null | undefined;
  kind?: keyof typeof pictures;
  vehicle?: 'car' | 'motorbike';
  width: number;
  height?: number;
};

/** A team without a picture has a drawing in its colours, or a `TeamChip` in place of a logo. */
export function TeamImage({ team, kind = 'badge', vehicle = 'car', width, height }: TeamImageProps) {
  const drawing =
    team && kind === 'logo' ? (
      <TeamChip team={team}>{team.abbreviation}</TeamChip>
    ) : (
      <span className={styles.drawing} style={colorsOf(team)}>
        <Artwork name={kind === 'badge' ? 'team' : vehicle} />
      </span>
    );
  return <RemoteImage src={team?.[pictures[kind]]} width={width} height={height} placeholder={drawing} />;
}

type TeamChipProps = { team: TeamLook | null | undefined; children?: string };

export const TeamChip = ({ team, children }: TeamChipProps) => (
  <span className={styles.chip} style={colorsOf(team)}>
    {children ?? team?.abbreviation}
  </span>
);

const colorsOf = (team: TeamLook | null | undefined) =>
  ({ '--team': team?.primaryColor ?? undefined, '--on-team': team?.onPrimaryColor ?? undefined }) as CSSProperties;
