// `PlayerSelector` is the list out of which a team is filled.
import type { ReactNode } from 'react';
import type { ReadRow } from '../../data/reads';
import { useSeasonScope } from '../../foundation/scope';
import { useStore } from '../../foundation/use-store';
import { playerShortName } from '../../shared/players';
import { ListRow } from '../../ui/kit/list-row';

interface PlayerSelectorProps {
  /** Only players of this position; everybody when left out. */
  positionId?: string;
  /** The button at the end of a row. */
  action: (player: ReadRow<'players'>) => ReactNode;
}

export function PlayerSelector({ positionId, action }: PlayerSelectorProps) {
  const scope = useSeasonScope();
  const { rows } = useStore('players', scope);
  return rows
    .filter((player) => !positionId || player.positionId === positionId)
    .map((player) => <ListRow key={player.id} title={playerShortName(player)} trailing={action(player)} />);
}
