// `CompetitionBadge` is a competition's short name on its colour.
import type { Competition } from '../../models/competition';
import styles from './competition-badge.module.css';

type CompetitionBadgeProps = {
  competition: Pick<Competition, 'shortName' | 'primaryColor'> | undefined;
  /** Side in pixels. */
  size?: number;
};

/** It is a picture: the name beside it, or that of the button around it, says the same in full. */
export const CompetitionBadge = ({ competition, size = 24 }: CompetitionBadgeProps) => (
  <span
    className={styles.badge}
    style={{
      width: size,
      height: size,
      fontSize: size * 0.42,
      backgroundColor: competition?.primaryColor ?? undefined,
    }}
    data-name={competition?.shortName ?? ''}
  />
);
