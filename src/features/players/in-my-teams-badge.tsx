// Shows the numbers of the user's teams that have a player or, with `day`, of the lineups of that day.
import { useText } from '../../l10n';
import { Icon } from '../../ui/kit/icon';
import styles from './in-my-teams-badge.module.css';
import { useSlotsOfPlayer } from './use-slots-of-player';

export function InMyTeamsBadge({ playerId, day }: { playerId: string; day?: string }) {
  const t = useText();
  const slots = useSlotsOfPlayer(playerId, day).join(',');
  if (!slots) return null;
  return (
    <span className={styles.badge} role="img" aria-label={`${t(day ? 'inMyLineups' : 'inMyTeams')}: ${slots}`}>
      <Icon name={day ? 'lineups' : 'teams'} size={14} />
      {slots}
    </span>
  );
}
