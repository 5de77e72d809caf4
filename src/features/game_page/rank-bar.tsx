// `RankPositionBar` shows the ranks of the user's teams in a game that has begun, where the leaderboard isn't visible.
import { useSeason } from '../../foundation/season/scope';
import { useText } from '../../l10n';
import { hasStarted } from '../../shared/games';
import { isBeingUpdated, MyTeamsPositionBar } from '../leaderboards';
import type { PageGame } from './game-actions';
import styles from './rank-bar.module.css';

export function RankPositionBar({ game }: { game: PageGame }) {
  const t = useText();
  const { entries, rostersCount, type } = game;
  const isUpdating = isBeingUpdated(useSeason(), game);
  const teams = entries.filter(({ rank }) => rank > 0).map(({ slot, rank }) => ({ slot, position: rank }));
  if (!teams.length || !hasStarted(game)) return null;
  if (isUpdating)
    return (
      <p className={styles.updating} data-type={type}>
        {t('rankingsUpdating')}
      </p>
    );
  return (
    <div className={styles.standing}>
      <MyTeamsPositionBar teams={teams} total={rostersCount} />
    </div>
  );
}
