// The star of a player: who follows him finds him again in the portfolio.
import { useSeasonScope } from '../../foundation/scope';
import { operate, readOnce, useStore } from '../../foundation/use-store';
import { useText } from '../../l10n';
import { playerName } from '../../shared/players';
import { StarButton } from '../../ui/kit/star-button';
import type { ShownPlayer } from './show-player-modal';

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
  const isFollowed = useStore('favouritePlayers', scope).rows.some(isOfPlayer);
  const follow = async (follows: boolean) => {
    if (!scope) return;
    if (follows) return operate('followPlayer', { ...scope, playerId: player.id });
    const { rows } = await readOnce('favouritePlayers', scope, 'localDataOnly'); // it may have come since this was drawn
    const followed = rows.find(isOfPlayer);
    if (followed) await operate('unfollowPlayer', { ...scope, id: followed.id });
  };
  return (
    <StarButton
      label={t('followPlayer', { name: playerName(player) })}
      selected={isFollowed}
      onChange={follow}
      enabled={!player.isBlank}
      {...star}
    />
  );
}
