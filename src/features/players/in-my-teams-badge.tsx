// Marks a player whom the user has already, with the numbers of the teams that he is in.
import { useText } from '../../l10n';
import { Icon } from '../../ui/kit/icon';
import styles from './in-my-teams-badge.module.css';
import { useSlotsOfPlayer } from './use-slots-of-player';

export function InMyTeamsBadge({ playerId }: { playerId: string }) {
  const t = useText();
  const slots = useSlotsOfPlayer(playerId).join(',');
  if (!slots) return null;
  return (
    <span className={styles.badge} role="img" aria-label={`${t('inMyTeams')}: ${slots}`}>
      <Icon name="teams" size={14} />
      {slots}
    </span>
  );
}
