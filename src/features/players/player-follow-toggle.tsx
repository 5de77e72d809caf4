// The star with which the user follows a player. The portfolio lists those players.
import { useSeasonScope } from '../../foundation/season/scope';
import { operate, readOnce, useStore } from '../../foundation/store/use-store';
import { useText } from '../../l10n';
import { playerName } from '../../shared/players';
import { StarButton } from '../../ui/kit/star-button';
import type { ShownPlayer } from './shown-player';

interface PlayerFollowToggleProps {
  player: Pick<ShownPlayer, 'id' | 'firstName' | 'lastName' | 'isBlank'>;
  /** Of the star, in pixels. */
  size?: number;
  className?: string;
}

export function PlayerFollowToggle({ player, ...star }: PlayerFollowToggleProps) {
  const t = useText();
  const scope = useSeasonScope();
  const isOfPlayer = ({ playerId }: { playerId: string }) => playerId === player.id;
  const { rows, refresh } = useStore('favouritePlayers', scope);
  const follow = async (follows: boolean) => {
    if (!scope) return;
    if (follows) return operate('followPlayer', { ...scope, playerId: player.id });
    const favourites = await readOnce('favouritePlayers', scope, 'localDataOnly'); // the cache may be newer than this render
    const followed = favourites.rows.find(isOfPlayer);
    if (followed) await operate('unfollowPlayer', { ...scope, id: followed.id });
  };
  const tryToFollow = (follows: boolean) =>
    follow(follows).catch((error) => {
      refresh(); // a request without an answer may have arrived
      throw error;
    });
  return (
    <StarButton
      label={t('followPlayer', { name: playerName(player) })}
      selected={rows.some(isOfPlayer)}
      onChange={tryToFollow}
      enabled={!player.isBlank}
      {...star}
    />
  );
}
