// `CompetitionBadge` is a competition's short name on its colour.
import type { Competition } from '../../models/competition';
import styles from './competition-badge.module.css';

type CompetitionBadgeProps = {
  competition: Pick<Competition, 'shortName' | 'primaryColor'> | undefined;
  /** Side in pixels. */
  size?: number;
};

/** Screen readers skip the badge: the text beside it, or the label of its button, is enough. */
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
